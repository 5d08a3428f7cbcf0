#pragma once
// The messages of the game server and the records inside them, under their schema names.
#include <command.pb.h>
#include <msg_0_common.pb.h>
#include <msg_1_login.pb.h>
#include <msg_2_gate.pb.h>
#include <msg_3_logic.pb.h>
#include <msg_4_friend.pb.h>
#include <msg_5_task.pb.h>
#include <msg_6_mail.pb.h>
#include <msg_7_technology.pb.h>
#include <msg_8_guild.pb.h>
#include <result_code.pb.h>

namespace VX {
using namespace com::vantorel::game::message::proto;
namespace pb = com::vantorel::game::message::proto;  // where a member is named like its record
}  // namespace VX
