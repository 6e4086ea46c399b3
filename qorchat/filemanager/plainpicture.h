#pragma once

#include <QByteArray>
#include <QSize>

/// As the decoders name it, for what is shown as a picture: PNG, JPEG, GIF, BMP and WebP. Empty for every other kind of
/// file. A file's first bytes suffice.
QByteArray pictureFormatIn(const QByteArray& file);

/// What a decoder needs of such a file to show its picture, and nothing that could unfold to more than that. Empty when
/// there is no such thing.
QByteArray plainPicture(const QByteArray& file);

/// The size at which a file is shown that can hold an animation, from its head. To answer, some decoders take a frame's
/// size for it, and others make a picture of it. Empty when the file doesn't tell.
QSize animationSize(const QByteArray& file);

/// Whether a plain PNG holds more pixels than it has room for. They are unpacked to be counted, which takes nearly as
/// long as reading the picture.
bool isOverfullPng(const QByteArray& plain);
