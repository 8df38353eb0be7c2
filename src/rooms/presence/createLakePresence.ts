/*
 * Keeps one observable value for the lake, put together from the user's session, the readings and
 * the greetings. New inputs, a change of app activity and a change reported by one of these parts
 * all lead to the same pass, which lets each part react and then publishes the result. Nothing
 * reacts until `start` is called, nor after the function it returns.
 */
import { changeFields, createSignal } from "@/core/state/signal";
import { getAppActivity, onAppActivityChange } from "@/platform/appState";
import type { Clock } from "@/rooms/client/clock";
import type { PresenceApi } from "@/rooms/client/presenceApi";
import type { RoomStorage } from "@/rooms/service/roomStorage";
import { createGreetings } from "./greetings";
import { lakeKeyOf, type LakePresence, type LakePresenceInputs } from "./lakePresence";
import { createLakeReadings } from "./lakeReadings";
import { createPresenceSession } from "./presenceSession";

interface Parts {
  api: PresenceApi;
  stored: RoomStorage["presence"];
  clock: Clock;
  reportFirstSession: (room: string) => Promise<void>;
}

/** Joins the user's own light, the readings of the lake and the greetings into one value. */
export function createLakePresence(parts: Parts, first: LakePresenceInputs) {
  let latest = first;
  let isRunning = false;
  // `inputs` is a function so that the parts read the newest inputs, not those of the time they
  // were created.
  const shared = { ...parts, inputs: () => latest, onChange: evaluate };
  const session = createPresenceSession(shared);
  const readings = createLakeReadings({ ...shared, whenEnded: session.whenEnded });
  const greetings = createGreetings(parts.api, evaluate);

  function shown() {
    const read = readings.shown();
    return { ...session.shown(), ...read, ...greetings.shown(read.view), lakeKey: lakeKeyOf(latest) };
  }

  const presence = createSignal<LakePresence & { lakeKey: string | null }>({
    ...shown(),
    glow: session.glow,
    refresh: readings.refresh,
    presentEntrance: readings.presentEntrance,
    greet: greetings.greet,
    markGreetingTold: greetings.markGreetingTold,
  });

  function evaluate() {
    // The parts receive this function before `presence` exists; the guard also keeps late answers
    // from doing anything after the stop.
    if (!isRunning) return;
    const isInFront = getAppActivity() === "active";
    session.react(isInFront);
    readings.react(isInFront);
    // Last, because it needs the session id and the view as the two steps before have left them.
    greetings.react(session.id(), readings.shown().view);
    changeFields(presence, shown());
  }

  return {
    presence,
    /** May be called at every drawing: equal values cause nothing. */
    setInputs(inputs: LakePresenceInputs) {
      // Kept even while stopped, so that `start` begins with the newest inputs.
      latest = inputs;
      evaluate();
    },
    start(): () => void {
      isRunning = true;
      const stopListening = onAppActivityChange(evaluate);
      void session.load();
      evaluate();
      return () => {
        // First, so that a change reported during the clean-up starts no new pass.
        isRunning = false;
        stopListening();
        session.stop();
        readings.stop();
      };
    },
  };
}
