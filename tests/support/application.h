#pragma once

#include <memory>
#include <QApplication>

// What main.cpp starts. A program links the client's application, or a plain one.

std::unique_ptr<QApplication> newApplication(int& argc, char** argv);
/// What the tests of such a program find in place.
void prepareApplication();
