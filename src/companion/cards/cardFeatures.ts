import { ensureIdentity } from "@/companion/client/ensureIdentity";
import { wylaRequest } from "@/companion/client/wylaRequest";
import { asInteger } from "@/core/parse";

// What the wallet may be used for. None of these rejects.

const MAX_IMAGES = 10;

const readWallet = async () => wylaRequest("/wallet", await ensureIdentity());

export async function cardsVideoAvailable(): Promise<boolean> {
  return (await readWallet().catch(() => null))?.youtube === 1;
}

export async function cardsImagesMax(): Promise<number> {
  return Math.min(MAX_IMAGES, asInteger((await readWallet().catch(() => null))?.cardImages, 1) ?? 1);
}

export const cardsMistakesAvailable = askedOnce("cardMistakes");
export const cardsQuestionsAvailable = askedOnce("cardQuestions");

/** An answer holds for the app's run; a failure is none. */
function askedOnce(feature: string): () => Promise<boolean> {
  let answer: Promise<boolean> | null = null;
  return () =>
    (answer ??= readWallet().then(
      (wallet) => wallet[feature] === 1,
      () => {
        answer = null;
        return false;
      },
    ));
}
