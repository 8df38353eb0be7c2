import type { UsageApprovalRequest } from "@/companion/usage/usageApproval";
import type { AllowanceRefusal } from "@/companion/wallet/allowance";
import type { NotedDay } from "@/companion/wallet/allowanceNotes";
import type { ChatAllowanceState } from "@/companion/wallet/allowanceViews";
import { DEFAULT_POINTS, TRIAL_PDF } from "@/companion/wallet/pointCosts";
import type { WylaPricing, WylaWallet } from "@/companion/wallet/wylaWallet";
import type { LocalDayKey } from "@/core/time/days";
import { type ChatShare, NO_CHAT } from "./chatShare";

type ShownWallet = Omit<WylaWallet, "reply" | "id" | "fetchedAt" | "allowanceAt">;

export interface SmartWylaState extends ShownWallet {
  /** He has a service to speak to. */
  enabled: boolean;
  /** The stored consent was read, or could not be. */
  ready: boolean;
  consented: boolean;
  /** As it was last read, with the switches of his features. */
  wallet: WylaWallet | null;
  pricing: WylaPricing;
  autoExtra: boolean;
  /** Extra credit may pay for cards. It holds for the moment of drawing: a request asks `mayUseExtra`. */
  extraToday: boolean;
  /** What the chat needs to say how much is left today. */
  usage: (ChatAllowanceState & Record<NotedDay, LocalDayKey | null>) | null;
  signedIn: boolean;
  hintDue: boolean;
  /** The large request that the user is being asked about. */
  approval: UsageApprovalRequest | null;
}

/** A step that was interrupted for a sign-in. Exactly one of the two is called. */
export interface SignInResume {
  go(): void;
  drop(): void;
}

/** None of them rejects. */
export interface SmartWylaOperations {
  whenReady(): Promise<void>;
  refreshWallet(): Promise<boolean>;
  /** From a wallet that is less than a minute old. */
  readAccess(): Promise<Pick<WylaWallet, "balance" | "usageBudget">>;
  ensureBalance(): Promise<number | null>;
  applyUsage(answer: object): void;
  mayUseExtra(): boolean;
  /** For cards, until the day ends. */
  agreeExtra(): void;
  /** Writes today into the allowance's notes. */
  noteToday(day: NotedDay): void;
  noteRefusal(refusal: AllowanceRefusal): void;
  /** A request has gone through. */
  clearDailyLimit(): void;
  setAutoExtra(auto: boolean): void;
  answerApproval(request: UsageApprovalRequest, isApproved: boolean): void;
  acceptTerms(): void;
  /** Accepts the terms, and begins to read the wallet. */
  activate(): Promise<void>;
  showedHint(): void;
  /** The user has called him, and needs no more hints. */
  markWoken(): void;
  onWalletFailure(listener: (error: unknown, stage: "identity" | "wallet") => void): () => void;
  signInForWyla(): void;
  signInToContinue(resume: SignInResume): void;
  signInEnded(signedIn: boolean): void;
  /** The user has left the account's pages. Tells whether a step had waited for that. */
  abandonSignIn(): boolean;
}

export type SmartWyla = SmartWylaState & SmartWylaOperations & ChatShare;

export const NO_WALLET: ShownWallet = {
  balance: null,
  points: DEFAULT_POINTS,
  pdf: TRIAL_PDF,
  cardLimits: null,
  grants: null,
  allowance: null,
  usageBudget: null,
  voice: false,
  signInGift: 0,
};

function nothing() {}

/** Outside the provider, and in an app without a backend. */
export const SWITCHED_OFF: SmartWyla = {
  ...NO_CHAT,
  ...NO_WALLET,
  enabled: false,
  ready: false,
  consented: false,
  wallet: null,
  pricing: "unknown",
  autoExtra: false,
  extraToday: false,
  usage: null,
  signedIn: false,
  hintDue: false,
  approval: null,
  whenReady: async () => nothing(),
  refreshWallet: async () => false,
  readAccess: async () => ({ balance: null, usageBudget: null }),
  ensureBalance: async () => null,
  applyUsage: nothing,
  mayUseExtra: () => false,
  agreeExtra: nothing,
  noteToday: nothing,
  noteRefusal: nothing,
  clearDailyLimit: nothing,
  setAutoExtra: nothing,
  answerApproval: nothing,
  acceptTerms: nothing,
  activate: async () => nothing(),
  showedHint: nothing,
  markWoken: nothing,
  onWalletFailure: () => nothing,
  signInForWyla: nothing,
  signInToContinue: (resume) => resume.drop(),
  signInEnded: nothing,
  abandonSignIn: () => false,
};
