/*
 * Listens on a free loopback port and serves a single connection on a thread of its own: it reads
 * up to the blank line that ends the request's headers, then writes the answer just as given. Call
 * Join before reading the question, which the thread fills, and before destruction, since
 * destroying a joinable std::thread ends the program.
 */
#pragma once
#include <boost/asio.hpp>
#include <string>
#include <thread>

// Answers one question with the given text; with none it keeps silent.
class OneAnswerServer {
public:
    explicit OneAnswerServer(std::string answer)
        : mThread([this, answer] {
              boost::asio::ip::tcp::socket socket = mAcceptor.accept();
              boost::system::error_code ended;
              boost::asio::read_until(socket, boost::asio::dynamic_buffer(question), "\r\n\r\n", ended);
              if (answer.empty()) {
                  socket.read_some(boost::asio::buffer(&mRest, 1), ended);  // until the client gives up
              } else {
                  boost::asio::write(socket, boost::asio::buffer(answer), ended);
              }
          }) {}
    std::string Address(const std::string& scheme = "http") const {
        return scheme + "://127.0.0.1:" + std::to_string(mAcceptor.local_endpoint().port());
    }
    void Join() { mThread.join(); }
    std::string question;

private:
    boost::asio::io_context mContext;
    boost::asio::ip::tcp::acceptor mAcceptor{mContext, {boost::asio::ip::address_v4::loopback(), 0}};
    char mRest = 0;
    // Stands last because it starts at once and uses the acceptor, which must exist by then.
    std::thread mThread;
};
