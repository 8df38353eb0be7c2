/*
 * Takes a step that waits for a sign-in through the whole way: to the account page, signing in,
 * done, and back to the cards. The step must stay untouched until the account page is left, and
 * then go on with an account or be dropped without one.
 */
import { render } from "@testing-library/react-native";
import { createSignInContinuation } from "@/companion/store/signInContinuation";
import { SWITCHED_OFF } from "@/companion/store/smartWyla";
import { SmartWylaContext } from "@/companion/store/SmartWylaProvider";
import { createSignal } from "@/core/state/signal";
import { WylaAccountBridge } from "./WylaAccountBridge";

/**
 * Jest lifts jest.mock above the other code and lets its factories use only outer variables whose
 * names begin with "mock".
 */
let mockNow = { path: "/cards", status: "idle", metadata: null as object | null };
jest.mock("expo-router", () => ({ usePathname: () => mockNow.path, useGlobalSearchParams: () => ({}) }));
jest.mock("@/account/AccountProvider", () => ({ useAccount: () => ({ ready: true, ...mockNow }) }));

test.each([
  ["goes on", { profile: { id: "u" } }, "go"],
  ["falls away", null, "drop"],
] as const)("a step that waited for a sign-in %s once the user is back", (_name, metadata, called) => {
  mockNow = { path: "/cards", status: "idle", metadata: null };
  const wyla = createSignal({ ...SWITCHED_OFF, ...createSignInContinuation(() => true) });
  const draw = () => (
    <SmartWylaContext value={wyla}>
      <WylaAccountBridge />
    </SmartWylaContext>
  );
  const { rerender } = render(draw());
  // Each move is a draw of its own, because the bridge compares every state with the one before
  // it.
  function move(change: Partial<typeof mockNow>) {
    mockNow = { ...mockNow, ...change };
    rerender(draw());
  }
  const calls: string[] = [];
  wyla.get().signInToContinue({ go: () => calls.push("go"), drop: () => calls.push("drop") });
  move({ path: "/account" });
  move({ status: "signing-in" });
  move({ status: "idle", metadata });
  expect(calls).toEqual([]);
  move({ path: "/cards" });
  expect(calls).toEqual([called]);
});
