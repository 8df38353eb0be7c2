/*
 * Checks which stage wins when several could apply: an active chat before the wallet, the wallet
 * before busy, and busy before an issue.
 */
import { wylaStage } from "./wylaStage";

const idle = { active: false, busy: false, issue: null, wallet: null };

test.each([
  [{ ...idle, active: true }, "live"],
  [{ ...idle, wallet: { balance: 3 }, issue: "connection" }, "ready"],
  [{ ...idle, wallet: { balance: 0 }, busy: true }, "empty"],
  [{ ...idle, busy: true, issue: "connection" }, "loading"],
  [{ ...idle, issue: "connection" }, "unavailable"],
  [idle, "loading"],
])("%j is told as %s", (situation, stage) => expect(wylaStage(situation)).toBe(stage));
