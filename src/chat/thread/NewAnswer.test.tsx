/*
 * Checks what NewAnswer announces for lines about undoing, with a chat made of a few signals and
 * with fake timers. Each step puts one new line into the thread and lets the settling delay pass
 * before the spy is read.
 */
import { act } from "@testing-library/react-native";
import { AccessibilityInfo } from "react-native";
import { ChatContext } from "@/chat/host/ChatContext";
import type { Chat } from "@/chat/host/createChat";
import { createSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { renderScreen } from "@tests/renderScreen";
import { NewAnswer } from "./NewAnswer";

const { chat: texts, control } = appStrings.smartWyla;

test("a screen reader hears what could not be undone, and of a slow undo of several only its receipt", async () => {
  jest.useFakeTimers();
  const say = jest.spyOn(AccessibilityInfo, "announceForAccessibility");
  // The receipt counts as undone only once all of its entries are.
  const links = [{ at: "answer:p", kind: "result", cards: [{ entries: ["p:0", "p:1"] }] }];
  const thread = createSignal({});
  const chat = { engine: { state: createSignal({ links, choices: [] }) }, thread: { state: thread } };
  const show = async (id: string, text: string) => {
    act(() => thread.set({ lines: [{ id, role: "assistant", text }], newAnswerId: id }));
    // A full second exceeds the 500 ms for which NewAnswer holds a text back, so an announcement
    // that is due has been made by now.
    await act(() => jest.advanceTimersByTimeAsync(1000));
  };
  thread.set({ lines: [], newAnswerId: null });
  renderScreen(<NewAnswer />, {
    within: (inner) => <ChatContext value={chat as unknown as Chat}>{inner}</ChatContext>,
  });
  await show("undo:p:1", control.undone);
  expect(say).not.toHaveBeenCalled();
  // This text differs from the undone text, so the "undo:" id alone does not silence it. Comparing
  // the whole call list also proves that the first line stayed silent.
  await show("undo:p:0", control.stale);
  expect(say.mock.calls).toEqual([[texts.his(control.stale)]]);
});
