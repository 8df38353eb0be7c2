/*
 * Keeps accounts and their sessions in memory and serves the routes that open, read and close
 * them. Google sign-in checks a token and answers a session at once. Apple sign-in takes three
 * steps that must come in order: start stores a challenge under a state, the page turns that state
 * into one code per person, and exchange trades a code and its verifier for a session. Other
 * services can add routes of their own behind the same session check.
 */
import { createHash, randomBytes } from "node:crypto";
import { signInPage } from "../account/signInPage";
import { file, refuse } from "../reply";
import type { Received, Route } from "../route";
import type { Handler, StandIn } from "../standIn";

export const PEOPLE = {
  salma: { name: "سلمى الحسن", email: "salma@example.org" },
  omar: { name: "عمر خالد", email: "omar@example.org" },
};
export type Person = keyof typeof PEOPLE;

export interface StoredBackup {
  updatedAt: number;
  /** As it was sent. */
  text: string;
  imageIds: string[];
}

export interface Account {
  id: string;
  provider: "apple" | "google";
  person: Person;
  current: StoredBackup | null;
  recovery: StoredBackup[];
  images: Map<string, Buffer>;
}

/**
 * Counts as missing the ids whose image the account does not hold: three ids with one image stored
 * give total 3, missing 2. An id listed twice counts twice.
 */
export function describeBackup({ images }: Account, { updatedAt, text, imageIds }: StoredBackup) {
  const missing = imageIds.filter((id) => !images.has(id)).length;
  return {
    updatedAt,
    size: Buffer.byteLength(text),
    contractVersion: 1,
    images: { total: imageIds.length, missing },
  };
}

/** Sign-in, sign-out and deletion. It also plays Apple's sign-in page; a Google token is "google:" and a person. */
export default function accounts(server: StandIn) {
  const byId = new Map<string, Account>();
  // Several tokens may lead to one account, one for each sign-in. The key type admits undefined so
  // that a request without a bearer token can be looked up, and finds nothing.
  const byToken = new Map<string | undefined, Account>();
  const attempts = new Map<string | null, { challenge: string; appOrigin?: string }>();
  const codes = new Map<unknown, { challenge: string; person: Person }>();
  const secret = () => randomBytes(32).toString("base64url");

  // Creates the account on first use and afterwards answers the same object, so backups and images
  // outlast a sign-out. The same person under another provider has a separate account, as in
  // "apple:omar" and "google:omar".
  function account(person: Person = "salma", provider: Account["provider"] = "apple"): Account {
    const id = `${provider}:${person}`;
    if (!byId.has(id)) byId.set(id, { id, provider, person, current: null, recovery: [], images: new Map() });
    return byId.get(id)!;
  }

  function profileOf(own: Account) {
    const backup = own.current && describeBackup(own, own.current);
    return { id: own.id, provider: own.provider, ...PEOPLE[own.person], backup, deletionPending: false };
  }

  function signIn(person?: Person, provider?: Account["provider"]) {
    const token = secret();
    byToken.set(token, account(person, provider));
    return { token, profile: profileOf(account(person, provider)) };
  }

  /** A route that answers 401 without a valid session. */
  function onSignedIn(route: Route, handler: (own: Account, request: Parameters<Handler>[0]) => unknown) {
    server.on(route, (request) => {
      const own = byToken.get(request.bearer);
      return own ? handler(own, request) : refuse(401, "unauthorized");
    });
  }

  server.on("POST /api/account/session", ({ json }) => {
    const person = /^google:(salma|omar)$/.exec(json?.idToken)?.[1] as Person | undefined;
    return json?.provider === "google" && person ? signIn(person, "google") : refuse(400, "invalid-token");
  });

  server.on("POST /api/account/apple/start", ({ json, headers }) => {
    if (typeof json?.nonce !== "string" || typeof json.codeChallenge !== "string") {
      return refuse(400, "invalid-request");
    }
    const state = secret();
    attempts.set(state, { challenge: json.codeChallenge, appOrigin: headers.origin });
    return { url: `${server.origin}/apple/authorize?state=${state}` };
  });

  server.on("GET /apple/authorize", ({ query }) => {
    // The attempt is not removed here, so the page can be loaded again with the same state; each
    // load makes fresh codes.
    const attempt = attempts.get(query.get("state"));
    if (!attempt) return refuse(400, "invalid-request");
    const choices = (Object.keys(PEOPLE) as Person[]).map((person) => {
      const code = secret();
      codes.set(code, { challenge: attempt.challenge, person });
      return { label: PEOPLE[person].name, query: `code=${code}` };
    });
    const page = signInPage([...choices, { label: "إلغاء", query: "cancelled=1" }], attempt.appOrigin);
    return file(Buffer.from(page), "text/html; charset=utf-8");
  });

  server.on("POST /api/account/apple/exchange", ({ json }) => {
    const given = codes.get(json?.code);
    // Removed before the verifier is checked, so a code works once and a wrong verifier also uses
    // it up.
    codes.delete(json?.code);
    // The challenge sent at the start must equal the base64url SHA-256 of this verifier. An
    // unknown code leaves `given` undefined, which never equals the digest.
    const challenge = createHash("sha256").update(String(json?.verifier)).digest("base64url");
    return given?.challenge === challenge ? signIn(given.person) : refuse(400, "invalid-code");
  });

  onSignedIn("GET /api/account/me", profileOf);
  onSignedIn("POST /api/account/sign-out", (_own, { bearer }) => ({ ok: byToken.delete(bearer) }));
  onSignedIn("DELETE /api/account", (own) => {
    // Ends the account's sessions on every device, not just the sender's. The next sign-in of this
    // person then starts with an empty account.
    for (const [token, other] of byToken) if (other === own) byToken.delete(token);
    return { ok: byId.delete(own.id) };
  });

  return {
    account,
    /** A session without any page, as the service would answer a sign-in. */
    signIn,
    onSignedIn,
    /** The account whose token the request carries. */
    sender: (request: Received) => byToken.get(request.bearer),
    ids: () => [...byId.keys()],
    // Accounts and backups stay; only the tokens stop working, so signed-in routes answer 401.
    expireSessions: () => byToken.clear(),
  };
}
