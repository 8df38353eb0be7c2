/*
 * Plays the native app blocker in memory, for tests and for pages. The app talks to module, whose
 * calls go through answer, where a test can make the next one fail or wait; the test itself uses
 * the controls beside it. Both work on one device record. Changes made through change are stored,
 * set the timer for the session's end and are then told to the listeners. What is blocked is
 * worked out on demand from the permissions, the allowance, the running session and its list.
 */
import type {
  AndroidPermissionEnvironment,
  FocusProtectionModule,
  InstalledProtectionApp,
  NativeProtectionConfiguration,
  NativeProtectionSession,
} from "../../src/protection/store/protectionModule";

type Call = Exclude<keyof FocusProtectionModule, "addListener">;

interface Device {
  isAuthorized: boolean;
  serviceConnected: boolean;
  enforcementError: boolean;
  /**
   * In milliseconds since 1970. A time that has passed counts as no allowance, so nothing has to
   * clear it.
   */
  allowanceEndsAt: number | null;
  environment: AndroidPermissionEnvironment;
  configuration: NativeProtectionConfiguration | null;
  session: NativeProtectionSession | null;
  /** Every session that the app has sent, oldest first. */
  sessionsSent: NativeProtectionSession[];
}

/**
 * The native module that blocks apps, and the phone round it. A page is handed this function as
 * text, so it uses nothing from outside itself. With a `store` it outlasts a reload.
 */
export function createFakeProtection(store?: Pick<Storage, "getItem" | "setItem">) {
  const KEY = "fake-protection";
  // Without a store, or with nothing in it yet, the text "null" is parsed to null and the starting
  // values apply.
  const device: Device = JSON.parse(store?.getItem(KEY) ?? "null") ?? {
    isAuthorized: false,
    serviceConnected: true,
    enforcementError: false,
    allowanceEndsAt: null,
    environment: { manufacturer: "samsung", systemLocale: "ar-EG", sdkVersion: 34 },
    configuration: null,
    session: null,
    sessionsSent: [],
  };
  const listeners = new Set<() => void>();
  const calls: Call[] = [];
  // Holds at most one mishap for each call name; setting another replaces it. A promise means that
  // the answer waits for it.
  const mishaps = new Map<Call, "throws" | "refuses" | Promise<void>>();
  let ending: ReturnType<typeof setTimeout> | undefined;

  const keep = () => store?.setItem(KEY, JSON.stringify(device));
  const isAhead = (time: number | null) => time !== null && time > Date.now();
  // The session that counts now, or null. One without an end runs until it is replaced, while one
  // whose end has passed is over even though its active flag is still set.
  const running = () =>
    device.session?.active && (device.session.endsAt === null || isAhead(device.session.endsAt))
      ? device.session
      : null;

  // Stores and plans first and tells last, so a listener that asks for the status sees the new
  // facts.
  function change(fields: Partial<Device>) {
    Object.assign(device, fields);
    keep();
    planEnd();
    // As from the native side: never inside the call.
    void Promise.resolve().then(() => listeners.forEach((listener) => listener()));
  }

  function planEnd() {
    // At most one timer may wait, or a replaced session would still announce its end.
    clearTimeout(ending);
    const endsAt = running()?.endsAt;
    // The empty change alters no fact; it only tells the listeners that the session has run out.
    // By then running gives null, so no further timer follows. A session without an end gets none.
    if (endsAt) ending = setTimeout(() => change({}), endsAt - Date.now());
  }
  // A session restored from the store needs its timer too.
  planEnd();

  /** The work is done at once; a call that hangs only answers late. */
  async function answer<T>(call: Call, work: () => T): Promise<T> {
    // Noted before any mishap, so that failed and refused calls are counted as well.
    calls.push(call);
    const mishap = mishaps.get(call);
    // Used up by this call; the next one works again.
    mishaps.delete(call);
    if (mishap === "throws") throw new Error(`${call} failed`);
    // The work is skipped and false is answered, whatever type the call normally gives.
    if (mishap === "refuses") return false as T;
    const result = work();
    await mishap;
    return result;
  }

  // Gives 300 apps: ten starts with fifteen endings (five words in three variants) make 150 Arabic
  // names, and the Latin ones are built in the same way.
  function listApps(): InstalledProtectionApp[] {
    const arabic = ["أَخبار", "ألعاب", "حكايات", "دردشة", "سوق", "صور", "طبخ", "كرة", "مقاطع", "نغمات"];
    const latin = [
      "Blip",
      "Chatter",
      "Clipsy",
      "Doodle",
      "Flick",
      "Mosaic",
      "Pebble",
      "Quizzo",
      "Reelo",
      "Zing",
    ];
    const ofArabic = ["اليوم", "الحي", "الأصدقاء", "المساء", "العائلة"].flatMap((end) =>
      ["", " بلس", " الخفيف"].map((kind) => end + kind),
    );
    const ofLatin = ["Box", "Club", "Hub", "Land", "Town"].flatMap((end) =>
      ["", " Lite", " Pro"].map((kind) => end + kind),
    );
    const labels = [
      ...arabic.flatMap((start) => ofArabic.map((end) => `${start} ${end}`)),
      ...latin.flatMap((start) => ofLatin.map((end) => `${start} ${end}`)),
    ];
    return labels.map((label, index) => {
      // The index alone decides the look, so an app keeps its icon: number 8 gets the hue 376 %
      // 360 = 16 and a corner of 8.
      const icon = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 48 48"><path d="M0 0h48v48H0z" fill="hsl(${(index * 47) % 360},55%,52%)"/><rect x="14" y="14" width="20" height="20" rx="${index % 11}" fill="#fff"/></svg>`;
      // Apps 3, 10, 17 and so on have no icon, so lists also meet that case. btoa takes only
      // Latin-1 characters, which is why the label must stay out of the picture.
      const iconBase64 = index % 7 === 3 ? undefined : `data:image/svg+xml;base64,${btoa(icon)}`;
      return { packageName: `test.app${index}`, label, iconBase64 };
    });
  }

  const authorization = () => (device.isAuthorized ? "authorized" : "denied");
  const module = {
    getStatusAsync: () =>
      answer("getStatusAsync", () => ({
        authorizationStatus: authorization(),
        platformAvailable: true,
        serviceEnabled: device.isAuthorized,
        serviceConnected: device.serviceConnected,
        enforcementError: device.enforcementError,
        sessionActive: running() !== null,
        sessionEndsAt: running()?.endsAt ?? null,
        sessionCommitmentMode: running()?.commitmentMode ?? false,
        temporaryAllowanceEndsAt: isAhead(device.allowanceEndsAt) ? device.allowanceEndsAt : null,
      })),
    getPermissionEnvironmentAsync: () => answer("getPermissionEnvironmentAsync", () => device.environment),
    getInstalledAppsAsync: () => answer("getInstalledAppsAsync", listApps),
    // Asking grants nothing; it reports how things stand. A test lets the user agree by calling
    // grant.
    requestAuthorizationAsync: () => answer("requestAuthorizationAsync", authorization),
    openAuthorizationSettingsAsync: () => answer("openAuthorizationSettingsAsync", () => true),
    syncConfigurationAsync: (configuration) =>
      answer("syncConfigurationAsync", () => {
        // Stored without change, so listeners hear nothing of a new configuration.
        device.configuration = configuration;
        keep();
        return true;
      }),
    setSessionAsync: (session) =>
      answer("setSessionAsync", () => {
        // A new array is built from the old one, so the record also keeps sessions that a later
        // one replaced.
        change({ session, sessionsSent: [...device.sessionsSent, session] });
        return true;
      }),
    endTemporaryAllowanceAsync: () =>
      answer("endTemporaryAllowanceAsync", () => {
        change({ allowanceEndsAt: null });
        return true;
      }),
    deleteSelectionAsync: (listId) =>
      answer("deleteSelectionAsync", () => {
        const { configuration } = device;
        if (configuration) configuration.lists = configuration.lists.filter(({ id }) => id !== listId);
        keep();
      }),
    addListener(_event, listener) {
      // The event's name is not looked at: each listener hears of each change. Adding the same
      // function twice counts once.
      listeners.add(listener);
      return { remove: () => void listeners.delete(listener) };
    },
  } satisfies FocusProtectionModule;

  return {
    module,
    device,
    /** The names of the calls since the app started. */
    calls,
    /** What the running session keeps the user out of. */
    blocked(): readonly string[] {
      // Blocking needs the permission and the connected service, and rests during an allowance.
      const isEnforced = device.isAuthorized && device.serviceConnected && !isAhead(device.allowanceEndsAt);
      // Without a running session no list is looked for by a real id, and the answer is empty.
      const list = device.configuration?.lists.find(({ id }) => id === running()?.listId);
      return (isEnforced && list?.packageNames) || [];
    },
    /** Any fact of the phone: `{ serviceConnected: false }`, another `environment`. */
    change,
    grant: () => change({ isAuthorized: true }),
    withdraw: () => change({ isAuthorized: false }),
    // Listeners are told when the allowance starts; its end shows by comparing with the clock.
    allowFor: (minutes: number) => change({ allowanceEndsAt: Date.now() + minutes * 60_000 }),
    failNext: (call: Call, how: "throws" | "refuses" = "throws") => void mishaps.set(call, how),
    /** The next answer waits until the returned function is called. */
    hangNext(call: Call): () => void {
      // The promise runs its function at once, so release is set before it is returned. The call's
      // work is not held back, only its answer.
      let release!: () => void;
      mishaps.set(call, new Promise<void>((resolve) => (release = resolve)));
      return release;
    },
  };
}

export type FakeProtection = ReturnType<typeof createFakeProtection>;
