"""Reads the files of assets/ for the steps of the build, and names the one that is wrong."""
import json
import pathlib
import sys


def fail(message):
    sys.exit(f"tools/{pathlib.Path(sys.argv[0]).name}: {message}")


def unique(pairs):
    keys = [key for key, _ in pairs]
    if len(set(keys)) < len(keys):
        raise ValueError(f"{next(key for key in keys if keys.count(key) > 1)} is written twice")
    return dict(pairs)


def parse(shown, text):
    try:
        return json.loads(text, object_pairs_hook=unique)
    except ValueError as error:
        fail(f"{shown}: {error}")


def read_all(folder):
    return {file.name: parse(f"assets/{folder.name}/{file.name}", file.read_bytes())
            for file in sorted(folder.glob("*.json"))}
