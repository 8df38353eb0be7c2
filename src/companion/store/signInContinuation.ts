import type { SignInResume } from "./smartWyla";

/** Holds a step while the user signs in; it goes on once they have, and are back from the account's pages. */
export function createSignInContinuation(openAccount: () => boolean) {
  let waiting: { resume: SignInResume; signedIn: boolean } | null = null;

  function abandonSignIn(): void {
    const ended = waiting;
    waiting = null;
    if (ended?.signedIn) ended.resume.go();
    else ended?.resume.drop();
  }

  return {
    abandonSignIn,
    signInForWyla(): void {
      abandonSignIn();
      openAccount();
    },
    signInToContinue(resume: SignInResume): void {
      abandonSignIn();
      if (openAccount()) waiting = { resume, signedIn: false };
      else resume.drop();
    },
    signInEnded(signedIn: boolean): void {
      if (waiting) waiting.signedIn = signedIn;
    },
  };
}
