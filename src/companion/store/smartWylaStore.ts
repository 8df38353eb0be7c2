/*
 * Joins the held wallet, the day's notes, the approval question and the user's consent and
 * onboarding into one signal, `wyla`. Whenever one of these parts changes, `describe` builds the
 * whole snapshot anew from their current values. The stored records are read once at creation, and
 * `ready` turns true when that has succeeded. The operations are made once and spread into each
 * snapshot, so a reader gets state and actions from the same object. `start` sets the wallet, the
 * approvals, the account's scope and the renewal watch going, and returns the function that stops
 * them.
 */
import {
  emptyOnboarding,
  readConsent,
  readOnboarding,
  saveConsent,
  saveOnboarding,
} from "@/companion/client/localRecords";
import { accountWalletScope } from "@/companion/wallet/accountWalletScope";
import { currentAllowance } from "@/companion/wallet/allowance";
import { followAccountWallet } from "@/companion/wallet/walletBinding";
import { wylaPricing } from "@/companion/wallet/wylaWallet";
import { changeFields, createSignal, type ReadonlySignal } from "@/core/state/signal";
import { createApprovalQuestions } from "./approvalQuestions";
import { createDayNotes } from "./dayNotes";
import { createHeldWallet } from "./heldWallet";
import { type AfterSignIn, createSignInContinuation } from "./signInContinuation";
import { NO_WALLET, type SmartWyla, type SmartWylaOperations, SWITCHED_OFF } from "./smartWyla";
import { watchRenewals } from "./watchRenewals";

/**
 * Counts hints already shown: at 0, 1 and 2 another may be due, at 3 no more.
 */
const MAX_HINTS = 3;
const ignore = () => undefined;

/** Owns what decides whether the companion may be asked now. `openAccount` tells whether the page did open. */
export function createSmartWylaStore(
  openAccount: (after: AfterSignIn) => boolean,
  now: () => number = Date.now,
) {
  const own = createSignal({ ready: false, consented: false, onboarding: emptyOnboarding });
  const held = createHeldWallet(now);
  const notes = createDayNotes(held.wallet, now);
  const approvals = createApprovalQuestions(held);

  // A failed read of consent or onboarding falls back to a default, so it can't keep `ready`
  // false. Consent given while the read was still running survives through the `||`: a stored
  // false doesn't undo it.
  const loaded = Promise.all([
    readConsent().catch(() => false),
    readOnboarding().catch(() => emptyOnboarding),
    notes.load(),
  ]).then(([consented, onboarding]) =>
    changeFields(own, { ready: true, consented: consented || own.get().consented, onboarding }),
  );

  const operations: SmartWylaOperations = {
    ...createSignInContinuation(openAccount),
    whenReady: () => loaded,
    refreshWallet: async () => (await held.read()) !== null,
    async readAccess() {
      const { balance, usageBudget } = (await held.recent()) ?? NO_WALLET;
      return { balance, usageBudget };
    },
    ensureBalance: async () => (await operations.readAccess()).balance,
    applyUsage: held.applyUsage,
    // Consent to extra for cards holds for one day: once `day` moves on, it no longer equals
    // `cardsExtraDay` and the answer is false again, unless `autoExtra` is on.
    mayUseExtra() {
      const { autoExtra, cardsExtraDay, day } = notes.today();
      return autoExtra || cardsExtraDay === day;
    },
    agreeExtra: () => notes.noteToday("cardsExtraDay"),
    noteToday: notes.noteToday,
    noteRefusal: notes.noteRefusal,
    clearDailyLimit: notes.clearDailyLimit,
    setAutoExtra: notes.setAutoExtra,
    answerApproval: approvals.answer,
    acceptTerms() {
      // The signal changes before the save, and a failed save is ignored, so consent counts for
      // this session even if it wasn't stored.
      changeFields(own, { consented: true });
      saveConsent().catch(ignore);
    },
    async activate() {
      operations.acceptTerms();
      // Not awaited: `activate` resolves before the balance is known.
      void operations.ensureBalance();
    },
    showedHint() {
      const { onboarding } = own.get();
      changeFields(own, { onboarding: { ...onboarding, hints: onboarding.hints + 1 } });
      saveOnboarding(own.get().onboarding).catch(ignore);
    },
    markWoken() {
      // Waits for `loaded`, whose result replaces the whole onboarding record and would wipe out a
      // mark set earlier.
      void loaded.then(() => {
        const { onboarding } = own.get();
        if (onboarding.woke && onboarding.introduced) return;
        changeFields(own, { onboarding: { ...onboarding, woke: true, introduced: true } });
        saveOnboarding(own.get().onboarding).catch(ignore);
      });
    },
    onWalletFailure: held.onFailure,
  };

  function describe(): SmartWyla {
    const { onboarding, ...flags } = own.get();
    const wallet = held.wallet.get();
    const { balance, points, pdf, cardLimits, grants, usageBudget, voice, signInGift } = wallet ?? NO_WALLET;
    // Worked out for the present moment, so the same wallet can give another allowance later
    // without any part having changed.
    const allowance = wallet && currentAllowance(wallet.allowance, wallet.allowanceAt, now());
    const signedIn = Boolean(accountWalletScope.get()?.owner);
    const today = notes.today();
    return {
      ...SWITCHED_OFF,
      ...operations,
      ...flags,
      enabled: true,
      wallet,
      balance,
      points,
      pdf,
      cardLimits,
      grants,
      allowance,
      usageBudget,
      voice,
      signedIn,
      signInGift: signedIn ? 0 : signInGift,
      pricing: wylaPricing(wallet !== null, usageBudget, allowance),
      autoExtra: today.autoExtra,
      extraToday: operations.mayUseExtra(),
      usage: { ...today, allowance },
      hintDue: flags.ready && !onboarding.woke && onboarding.hints < MAX_HINTS,
      approval: approvals.shown.get(),
    };
  }

  const wyla = createSignal(describe());
  const show = () => wyla.set(describe());
  for (const part of [own, held.wallet, notes, approvals.shown]) part.subscribe(show);

  return {
    wyla: wyla as ReadonlySignal<SmartWyla>,
    start(): () => void {
      const stops = [
        held.start(),
        approvals.start(),
        followAccountWallet(),
        accountWalletScope.subscribe(show),
        watchRenewals(held.wallet, now, () => {
          // Shows first, because the clock alone may have changed the allowance; the read then
          // fetches the wallet without holding that up.
          show();
          void held.read();
        }),
      ];
      return () => stops.forEach((stop) => stop());
    },
  };
}
