import { successFeedback } from "@/core/kit/hapticFeedback";
import { changeFields, createSignal, type ReadonlySignal } from "@/core/state/signal";
import { formatHabitFailure } from "@/habits/rules/habitWording";
import type { Habits } from "@/habits/store/habits";
import { dialogFacts } from "./dialogFacts";
import { type DialogState, type HabitsDialogTarget, initialDialogState } from "./dialogState";

export type DialogCore = ReturnType<typeof createDialogCore>;

/** What every step of the dialog is made of: its state, its one way to write, and its check before leaving. */
export function createDialogCore(
  target: HabitsDialogTarget,
  habits: ReadonlySignal<Habits>,
  onLateFailure: (message: string) => void,
) {
  const state = createSignal(initialDialogState(target, habits.get().data, habits.get().today));
  const facts = () => dialogFacts(target, state.get(), habits.get().data, habits.get().today);
  const isBlocked = () => habits.get().busy || state.get().writingFrom !== null;
  let isLeft = false;

  function change(fields: Partial<DialogState>) {
    const { page = state.get().page } = fields;
    changeFields(state, {
      ...fields,
      ...(page !== "details" && { beforeChange: undefined }),
      ...(page !== "obstacle" && { isObstacleAnswered: false }),
    });
  }

  return {
    state,
    facts,
    isBlocked,
    change,
    store: habits.get,

    /** From now on until the returned function is called, somebody sees the dialog. A slow write can be left. */
    attend() {
      isLeft = false;
      return () => void (isLeft = true);
    },

    /** False when it failed, or was refused because another write runs. A failure keeps the page and its input. */
    async perform(write: () => Promise<unknown>, afterwards?: () => void): Promise<boolean> {
      if (isBlocked()) return false;
      change({ writingFrom: habits.get().data, error: "" });
      try {
        await write();
      } catch (error) {
        const message = formatHabitFailure(error);
        change({ writingFrom: null, error: message });
        if (isLeft) onLateFailure(message);
        return false;
      }
      change({ writingFrom: null });
      if (isLeft) return true;
      successFeedback();
      afterwards?.();
      return true;
    },

    /** Asks first when typing would be dropped. */
    leaveSafely(leave: () => void) {
      if (isBlocked()) return;
      if (!facts().hasUnsavedChanges) leave();
      else change({ confirmation: state.get().confirmation ?? { kind: "discard", leave }, error: "" });
    },
  };
}
