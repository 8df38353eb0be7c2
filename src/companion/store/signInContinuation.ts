import type { SignInResume } from "./smartWyla";

/** What a sign-in leads back to: the chat over the page, or the page alone. */
export type AfterSignIn = "chat" | "page";

/** Holds a step while the user signs in; it goes on once they have, and are back from the account's pages. */
export function createSignInContinuation(openAccount: (after: AfterSignIn) => boolean) {
  let waiting: { resume: SignInResume; signedIn: boolean } | null = null;

  function abandonSignIn(): boolean {
    const ended = waiting;
    waiting = null;
    if (ended?.signedIn) ended.resume.go();
    else ended?.resume.drop();
    return ended !== null;
  }

  return {
    abandonSignIn,
    signInForWyla(): void {
      abandonSignIn();
      openAccount("page");
    },
    signInToContinue(resume: SignInResume): void {
      abandonSignIn();
      if (openAccount("chat")) waiting = { resume, signedIn: false };
      else resume.drop();
    },
    signInEnded(signedIn: boolean): void {
      if (waiting) waiting.signedIn = signedIn;
    },
  };
}
