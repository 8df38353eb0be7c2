/*
 * Registers the chat's timer commands and carries them out through the timer's command surface. A
 * handler checks the present status, acts, and where the effect may come late or be refused, reads
 * the surface again before it reports. Start, pause and resume share `toggle`; `configure` sets a
 * recipe and may go on to start the timer through the same path. Where a command can be undone,
 * its inverse is built from the state before it runs.
 */
import {
  type CommandArgs,
  type CommandHandler,
  type CommandResult,
  type CommandRun,
  STALE,
  UNAVAILABLE,
} from "@/chat/commands/commandHandler";
import { type HandlersOf, registerCommands } from "@/chat/commands/commandRegistry";
import type { TimerCommandSurface } from "@/chat/entry/timerCommandSurface";
import { pause } from "@/core/async/pause";
import { returnToTab } from "@/core/kit/pageNavigation";
import type { AppPreferences } from "@/core/preferences/appPreferences";
import type { ReadonlySignal } from "@/core/state/signal";
import { samePlanningFocusPlan, settingsOfFocusPlan } from "@/planning/model/planningFocusPlan";
import type { TimerStatus } from "@/timer/engine/timerState";
import { check, DONE, done, FAILED, failed, revisionOf, unavailable } from "./handlerRules";
import { recipeOf } from "./recipeOf";
import { untilHolds } from "./untilHolds";

const MAX_INTENTION_LENGTH = 200;

interface Needs {
  surface: TimerCommandSurface;
  preferences: ReadonlySignal<AppPreferences>;
  closeChat(): void;
}

export function registerTimerCommands(needs: Needs): () => void {
  const handlers = createTimerHandlers(needs);
  const capabilities = Object.keys(handlers);
  // The surface is read anew each time the state is asked for, while the list of capabilities is
  // fixed at registration.
  return registerCommands(handlers, "timer", () => ({ ...needs.surface.read(), capabilities }));
}

function createTimerHandlers({ surface, preferences, closeChat }: Needs): HandlersOf<"timer"> {
  /** Any change of the timer makes a waiting command stale. */
  const timerHandler = (rest: Omit<CommandHandler, "revision">): CommandHandler => ({
    revision: () => revisionOf(surface.read()),
    ...rest,
  });

  function requireStatus(...allowed: TimerStatus[]) {
    const { ready, status } = surface.read();
    check(ready && allowed.includes(status), "timer_state");
  }

  // The surface has a single toggle for start, pause and resume, so `from` must be checked first:
  // a start sent while the timer runs would otherwise pause it. Success is reported only once the
  // status really is `to`.
  async function toggle(from: TimerStatus, to: TimerStatus): Promise<CommandResult> {
    requireStatus(from);
    await surface.toggle();
    if (surface.isAsking.get()) {
      // The question is home's: neither the chat nor another page may cover it.
      closeChat();
      returnToTab("/");
      // Ends when the question is answered or after 15 seconds, whichever comes first. The status
      // is therefore read again: if it is not `to`, the answer was no or is still open, and both
      // are reported as a permission matter.
      await untilHolds(surface.isAsking, () => !surface.isAsking.get());
      if (surface.read().status !== to) return unavailable("permission");
    }
    // The toggle had no effect because a summary must be dealt with first, so the user is brought
    // to it instead of getting a general failure.
    if (surface.read().status !== to && surface.isSummaryAwaited()) {
      // It waits under the chat.
      closeChat();
      returnToTab("/");
      return unavailable("summary_first");
    }
    requireStatus(to);
    return done("requested");
  }

  // Works in fixed order: check that the timer is untouched, save the defaults if the scope is
  // global, hand recipe and intention to the surface, confirm that they arrived, and start only if
  // asked. Each wait gives the user time to act, so the checks are repeated after it.
  async function configure(args: CommandArgs, _id: string, { isCurrent }: CommandRun) {
    const requireUntouched = () => {
      requireStatus("idle");
      check(!surface.isCycleInProgress(), "timer_state");
    };
    requireUntouched();
    const recipe = recipeOf(args);
    if (!recipe || (args.scope !== "session" && args.scope !== "global")) return UNAVAILABLE;
    const intention = args.text?.trim();
    // A missing or blank intention passes and leaves the present one as it is. The limit applies
    // to the trimmed text.
    check(!intention || intention.length <= MAX_INTENTION_LENGTH);

    const isDefault = args.scope === "global";
    if (isDefault) {
      const { vererazuSettings, applyVererazuConfiguration, flushPreferences } = preferences.get();
      const isApplied = applyVererazuConfiguration(settingsOfFocusPlan(recipe, vererazuSettings));
      // The defaults must be applied and written before the timer is touched; if either fails, the
      // command ends with the surface unchanged.
      if (!isApplied || !(await flushPreferences())) return FAILED;
      // The defaults are already saved by now, so a command overtaken meanwhile cannot be called
      // stale as if nothing had happened; it is reported as uncertain.
      if (!isCurrent() || surface.isCycleInProgress()) return failed("uncertain");
    }
    if (intention) surface.intentionChange(intention);
    surface.configure(recipe, isDefault);

    // Home hands the settings to the timer when it is drawn.
    await pause();
    // Reads back what the timer really holds. If the recipe, or an intention that was given,
    // differs, the command counts as stale and does not start the timer.
    const now = surface.read();
    if (!samePlanningFocusPlan(now.recipe, recipe) || (intention && now.intention !== intention))
      return STALE;
    if (!args.enabled) return DONE;
    requireUntouched();
    return isCurrent() ? toggle("idle", "running") : STALE;
  }

  return {
    "timer.configure": timerHandler({
      run: configure,
      inverse({ scope, enabled, text }) {
        const { recipe } = surface.read();
        // Only a plain change of the session's recipe can be undone. A command that also started
        // the timer, set an intention or changed the defaults did more than restoring the old
        // recipe would take back.
        if (scope !== "session" || enabled || text || !recipe) return null;
        const { focusMinutes: minutes, shortBreakMinutes: breakMinutes, longBreakMinutes, rounds } = recipe;
        const args = { scope, minutes, breakMinutes, longBreakMinutes, rounds, enabled: false };
        return { kind: "timer.configure", args };
      },
    }),
    "timer.intention": timerHandler({
      run({ text }) {
        const { ready, phase } = surface.read();
        if (!ready) return UNAVAILABLE;
        if (phase !== "focus") return unavailable("intention_focus_only");
        // An empty text is allowed and empties the intention; only a missing one is refused. Here
        // the length is measured before trimming.
        if (text == null || text.length > MAX_INTENTION_LENGTH) return UNAVAILABLE;
        surface.intentionChange(text.trim());
        return done("applied");
      },
      inverse: () => ({ kind: "timer.intention", args: { text: surface.read().intention } }),
    }),
    "timer.start": timerHandler({ run: () => toggle("idle", "running") }),
    "timer.pause": timerHandler({
      run: () => toggle("running", "paused"),
      inverse: () => ({ kind: "timer.resume", args: {} }),
    }),
    "timer.resume": timerHandler({
      run: () => toggle("paused", "running"),
      inverse: () => ({ kind: "timer.pause", args: {} }),
    }),
    "timer.end": timerHandler({
      run() {
        requireStatus("running", "paused");
        surface.end();
        return done("requested");
      },
    }),
    "timer.extend": timerHandler({
      run({ minutes }) {
        requireStatus("running");
        // The surface counts in seconds: 5 minutes become 300. Missing or zero minutes never reach
        // `extend`, and its refusal is answered as unavailable.
        return minutes && surface.extend(minutes * 60) ? done("applied") : UNAVAILABLE;
      },
    }),
  };
}
