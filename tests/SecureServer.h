/*
 * Makes a new key and a certificate that is its own issuer, gives both to the TLS context and
 * saves the certificate as PEM. One background thread accepts a connection, shakes hands and runs
 * the serve function to its end before it takes the next client.
 */
#pragma once
#include <boost/asio.hpp>
#include <boost/asio/ssl.hpp>
#include <cstdio>
#include <functional>
#include <string>
#include <thread>

// A server over TLS for "localhost", serving one connection after the other. Nobody has signed its certificate,
// which it writes into a file for those who shall trust it.
class SecureServer {
public:
    using Stream = boost::asio::ssl::stream<boost::asio::ip::tcp::socket>;

    SecureServer(const std::string& certificateFile, std::function<void(Stream&)> serve) : mServe(std::move(serve)) {
        EVP_PKEY* key = EVP_EC_gen("P-256");
        X509* certificate = X509_new();
        X509_gmtime_adj(X509_getm_notBefore(certificate), 0);
        X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
        X509_NAME* name = X509_get_subject_name(certificate);
        X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const uint8_t*>("localhost"), -1, -1, 0);
        X509_set_issuer_name(certificate, name);
        X509_set_pubkey(certificate, key);
        X509_sign(certificate, key, EVP_sha256());
        SSL_CTX_use_certificate(mTls.native_handle(), certificate);
        SSL_CTX_use_PrivateKey(mTls.native_handle(), key);
        FILE* file = std::fopen(certificateFile.c_str(), "w");
        PEM_write_X509(file, certificate);
        std::fclose(file);
        // The TLS context holds its own references to certificate and key, so these can go.
        X509_free(certificate);
        EVP_PKEY_free(key);
    }
    ~SecureServer() {
        mThread.request_stop();
        // The thread may be blocked in accept, where it can't see the stop request. This bare
        // connection wakes it; its handshake fails and the loop ends. A serve function that
        // doesn't return would hold up the destructor.
        boost::asio::ip::tcp::socket(mContext).connect(mAcceptor.local_endpoint());
    }
    std::string Port() const { return std::to_string(mAcceptor.local_endpoint().port()); }

private:
    void Accept() {
        Stream stream(mAcceptor.accept(), mTls);
        boost::system::error_code refused;
        if (!stream.handshake(stream.server, refused)) mServe(stream);
    }

    const std::function<void(Stream&)> mServe;
    boost::asio::io_context mContext;
    boost::asio::ssl::context mTls{boost::asio::ssl::context::tls_server};
    boost::asio::ip::tcp::acceptor mAcceptor{mContext, {boost::asio::ip::address_v4::loopback(), 0}};
    // Starts before the constructor's body has set the certificate. That does no harm, because the
    // TLS context is used after a client has connected, and clients learn the port later. As the
    // last member it is joined first, while the rest still exists.
    std::jthread mThread{[this](std::stop_token stop) {
        while (!stop.stop_requested()) Accept();
    }};
};
