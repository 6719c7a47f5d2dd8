#pragma once

#include "SeamsTest.h"
#include "Seeds.h"

// Anything that hands, commands and handlers can do to two windows that share their settings.
// LOG=1 tells at once what is done.
class SeamsHandsTest : public SeamsTest, public testing::WithParamInterface<unsigned> {
 protected:
  // What was done.
  void Note(const std::string& text);
  TPoint AnyPlace();
  // Of any class; most are commands and columns.
  TComponent* AnyPart();

  // What a user does.
  void Use();
  // What a program does, in a handler or not.
  void Act();
  void ActAcross(TComponent* part, int deed);
  void ChangeAnything(TComponent* part);
  void Connect(TComponent* part);
  void Meddle();
  // All handlers do anything, or nothing.
  void SetMeddling(bool value);
  // Windows that wait for an answer get one.
  void AnswerInLoop();
  // Errors are fine.
  void TryTo(const std::function<void()>& step);
  void OpenBoth();
  void EndBoth();
  void Work(int steps);
  // Makes a line of a stored window wrong.
  void Spoil(std::vector<std::string>& lines);
  static std::vector<std::string> Split(const std::string& text);

  ObjectLink<TSeamsForm> window;
  ObjectLink<TSeamsForm> other;
  Dice random{GetParam()};
  std::string log;
  int depth = 0;
  int calm = 12;  // so many events pass for each that does something
};
