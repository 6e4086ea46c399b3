#include "uuid4.h"

#include <random>

std::string uuid4_generate()
{
    static constexpr char DIGITS[] = "0123456789abcdef";
    std::random_device source;
    std::seed_seq seed{source(), source(), source(), source()};
    std::mt19937 random(seed);
    std::string id = "xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx";
    for (char& place : id) {
        if (place == 'x') {
            place = DIGITS[random() % 16];
        } else if (place == 'y') {
            place = DIGITS[8 + random() % 4];
        }
    }
    return id;
}
