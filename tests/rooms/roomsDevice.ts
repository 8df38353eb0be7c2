import { createMemoryKeyValueStore } from "@/platform/keyValue.fake";
import type { Clock } from "@/rooms/client/clock";
import { createRoomsClient } from "@/rooms/client/createRoomsClient";
import { createLakePresence } from "@/rooms/presence/createLakePresence";
import type { LakePresenceInputs } from "@/rooms/presence/lakePresence";
import type { PresenceTimer } from "@/rooms/presence/presenceClock";
import { createAttendance } from "@/rooms/service/attendance";
import { createInviteLanding } from "@/rooms/service/createInviteLanding";
import { createFocusRoomsStore } from "@/rooms/service/focusRoomsStore";
import { createRoomReminders } from "@/rooms/service/roomReminders";
import { createRoomStorage } from "@/rooms/service/roomStorage";
import type { StandIn } from "../servers/standIn";

const IDLE: PresenceTimer = {
  ready: true,
  cycleInProgress: false,
  cycleKey: null,
  phase: "focus",
  status: "idle",
  phaseEndsAt: null,
  focusMinutes: 25,
};

/** Devices with storage of their own round this test's stand-in, on one clock that the test moves. */
export function roomsDevices(servers: StandIn) {
  const timers = new Set<{ at: number; work: () => void }>();
  const stops: (() => void)[] = [];
  let now = 0;
  let underWay = 0;

  // These hooks are registered by the call itself, so `roomsDevices` belongs at the top of a test
  // file or in a `describe`, not inside a test.
  beforeEach(() => {
    now = servers.now();
    underWay = 0;
    const send = fetch;
    globalThis.fetch = async (...request: Parameters<typeof send>) => {
      underWay += 1;
      try {
        const answer = await send(...request);
        // A request counts as under way until its body has come, not just its headers. A copy is
        // read, since a body can be read only once and the caller still needs it.
        await answer.clone().arrayBuffer();
        return answer;
      } finally {
        underWay -= 1;
      }
    };
  });
  afterEach(() => stops.splice(0).forEach((stop) => stop()));

  const clock: Clock = {
    now: () => now,
    monotonic: () => now,
    after(ms, work) {
      const timer = { at: now + ms, work };
      timers.add(timer);
      return () => void timers.delete(timer);
    },
  };

  /** Waits until no request is under way, but for those that the test has stalled. */
  async function settle(stalled = 0) {
    // Three pauses in a row must find nothing in flight, because code that has just got a reply
    // may need a turn before it sends its next request. One busy pause sets the count back to 0.
    for (let quiet = 0; quiet < 3; quiet = underWay > stalled ? 0 : quiet + 1) {
      await new Promise((resolve) => setTimeout(resolve, 1));
    }
  }

  function moveTo(time: number) {
    servers.moveClock(time - now);
    now = time;
  }

  async function pass(ms: number) {
    const end = now + ms;
    for (;;) {
      // Replies may set new timers, so they come in before the next one is chosen. A request that
      // is still stalled would keep this wait from ending.
      await settle();
      // Sorted anew each round, so a timer set by earlier work also runs if it falls within the
      // span: in `pass(1000)`, work that repeats every 400 ms runs at 400 and 800, and time stops
      // at 1000. Of two due together, the one set first goes first.
      const [next] = [...timers].sort((a, b) => a.at - b.at);
      if (!next || next.at > end) return moveTo(end);
      timers.delete(next);
      moveTo(next.at);
      next.work();
    }
  }

  function addDevice({ origin = servers.origin, referrer = async () => "" } = {}) {
    const keyValue = createMemoryKeyValueStore();
    const secrets = createMemoryKeyValueStore();

    /** One run of the app. */
    async function launch() {
      const storage = createRoomStorage(keyValue, {
        readSecret: secrets.getItem,
        writeSecret: secrets.setItem,
        deleteSecret: secrets.removeItem,
      });
      const client = createRoomsClient(() => origin, storage, clock);
      const landing = createInviteLanding({
        storage,
        api: client.focusRoomsApi,
        clock,
        getInstallReferrer: referrer,
      });
      const reminders = createRoomReminders(storage.device, clock);
      const attendance = createAttendance(client.focusRoomsApi, reminders);
      const store = createFocusRoomsStore({ client, storage, landing, reminders, attendance, clock });
      let home: Pick<LakePresenceInputs, "timer"> & Partial<LakePresenceInputs> = { timer: IDLE };
      // What the test has set is spread last, so it outweighs the store's state for the rest of
      // this launch.
      function inputs(): LakePresenceInputs {
        const { available, hasIdentity, lakeMode, lakeRoom, privacy, ready } = store.state.get();
        return {
          available,
          hasIdentity,
          homeFocused: true,
          mode: lakeMode,
          privacy,
          ready,
          room: lakeRoom?.code,
          ...home,
        };
      }
      const lake = createLakePresence(
        {
          api: client.presenceApi,
          stored: storage.presence,
          clock,
          reportFirstSession: landing.reportFirstSession,
        },
        inputs(),
      );
      // The timer is merged field by field: after `focus()`, a change of `status` alone keeps the
      // cycle's key and end. An empty change only passes on the store's latest state.
      function set(change: Partial<Omit<LakePresenceInputs, "timer">> & { timer?: Partial<PresenceTimer> }) {
        home = { ...home, ...change, timer: { ...home.timer, ...change.timer } };
        lake.setInputs(inputs());
      }
      // The subscription comes first, so that changes made while the store starts reach the lake
      // too.
      const own = [store.state.subscribe(() => set({})), store.start(), lake.start()];
      // Taking the stops out of the list lets a test quit by itself: the cleanup after the test
      // calls this again and finds nothing left.
      const quit = () => own.splice(0).forEach((stop) => stop());
      stops.push(quit);

      return {
        ...store.operations,
        api: client.focusRoomsApi,
        client,
        attendance,
        rooms: store.state.get,
        lake: lake.presence.get,
        set,
        quit,
        // The end is counted from the shared clock at the call: at time 0 it is 1,500,000.
        focus: (cycleKey = 1) =>
          set({
            timer: { cycleInProgress: true, cycleKey, status: "running", phaseEndsAt: now + 25 * 60_000 },
          }),
        async confirm(customName: string | null = null) {
          const profile = await client.focusRoomsApi.updateProfile({ customName });
          // The appearance entry is read after the reply, so it is the one the store holds by
          // then.
          await store.operations.confirmAppearance(store.state.get().appearanceEntry, profile);
          await settle();
        },
      };
    }
    return { keyValue, secrets, launch };
  }

  async function openDevice(options?: Parameters<typeof addDevice>[0]) {
    const device = addDevice(options);
    const app = await device.launch();
    await settle();
    return { ...device, ...app };
  }

  return { clock, settle, pass, addDevice, openDevice };
}
