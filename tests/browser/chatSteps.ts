import type { Page } from "playwright-core";
import wylaCommands, { COMMAND_ROUTE } from "../servers/services/wylaCommands";
import type { ScriptedReply, SeenContext } from "../servers/wyla/phrases";
import type { Journey } from "./journey";
import { storeBeforeStart } from "./storedRecord";
import { studySteps } from "./studySteps";

/** Starts the app of someone who has already agreed to what Wyla's service may read. */
export async function startWithConsent(page: Page, address: string) {
  await storeBeforeStart(page, ["@ostrel/smart-wyla/consent/v7", "true"]);
  await page.goto(address);
}

/** What a user asks of Wyla, with the answers that the stand-in is to give. */
export function chatSteps({ page, servers }: Pick<Journey, "page" | "servers">) {
  const steps = studySteps(page);
  const { press, fill, see } = steps;
  const service = servers.service(wylaCommands);
  let hasConsented = false;
  const waitForChat = () => steps.shown("textbox", "اكتب لوايلا").waitFor();

  async function openChat() {
    await press("فتح لوحة الجلسة", /^تحدث مع وايلا/);
    await waitForChat();
  }

  /** The page's clock is moved at every tap, and a plan is dated by the service's. */
  async function send(words: string, ...replies: ScriptedReply[]) {
    service.script(words, ...replies);
    servers.setTime(await page.evaluate(() => Date.now()));
    await fill("اكتب لوايلا", words);
    await press(/^إرسال/);
    if (!hasConsented) await press(/^أوافق$/);
    hasConsented = true;
  }

  return {
    ...steps,
    service,
    openChat,
    send,
    closeChat: () => press("إغلاق المحادثة"),
    async begin() {
      await page.goto("/");
      await openChat();
    },
    async ask(words: string, reply: ScriptedReply, receipt: string | RegExp) {
      await send(words, reply);
      await see(receipt);
    },
    /** What the app holds, as it tells the service with the next request. */
    async look(): Promise<SeenContext> {
      const mark = `نظرة ${servers.received(COMMAND_ROUTE).length}`;
      await send("ماذا عندي", { message: mark });
      await see(mark);
      return JSON.parse(servers.received(COMMAND_ROUTE).at(-1)!.json.context);
    },
  };
}
