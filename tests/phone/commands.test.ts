/*
 * Has Wyla add, rename and delete an intention through the chat, against scripted servers. The
 * scripted replies take ids and dates from the context that the app sends, so the steps must
 * follow each other: each builds on the plan that the last one left. In the middle an answer is
 * lost and the app restarted, after which the request is recovered and the rename undone.
 */
import { appStrings } from "@/core/texts/appStrings";
import wylaCommands, { COMMAND_ROUTE } from "@tests/servers/services/wylaCommands";
import wylaWallets from "@tests/servers/services/wylaWallets";
import { type StandIn, startStandIn } from "@tests/servers/standIn";
import { act, type ScriptedReply } from "@tests/servers/wyla/phrases";
import { takeFaults } from "./faults";
import { type App, openApp } from "./openApp";

const texts = appStrings.smartWyla;

let app: App;
let servers: StandIn;

beforeEach(async () => {
  servers = await startStandIn();
  app = await openApp({ settings: { EXPO_PUBLIC_BACKEND_ORIGIN: servers.origin } });
});
afterEach(() => servers.close());

async function press(...names: (string | RegExp)[]) {
  for (const name of names) {
    // Without this pause, two presses in a row would count as a double tap.
    await app.pass(600);
    await app.press(name);
  }
}

const openChat = () =>
  press(appStrings.vererazu.home.controlSheet.openAccessibility, new RegExp(`^${texts.open}`));

async function send(words: string, reply: ScriptedReply) {
  servers.service(wylaCommands).script(words, reply);
  // The app's clock has moved on with the presses, so the server is set to the same moment before
  // each request.
  servers.setTime(Date.now());
  await app.type(texts.input, words);
  await press(new RegExp(`^${texts.send}`));
}

test("requests change the plan, and an undo and a lost answer outlive a restart", async () => {
  await openChat();
  await send("أضف الدرس", ({ app: { today } }) => act("planning.create", { text: "الدرس", date: today }));
  await press(texts.accept);
  await app.see(/^أضفتُ إلى خطتك/);
  await send(
    "سمّه المراجعة",
    ({
      app: {
        planning: [{ id, occurrenceDate }],
      },
    }) => act("planning.update", { id, occurrenceDate, text: "المراجعة" }),
  );
  await app.see(/^عدّلتُ في خطتك/);

  servers.service(wylaCommands).loseNextAnswer();
  await send(
    "احذفه",
    ({
      app: {
        planning: [{ id, occurrenceDate }],
      },
    }) => act("planning.delete", { id, occurrenceDate }),
  );
  await app.see(texts.issues.request_uncertain);
  // The lost answer reaches the app as a 504. The fault is expected, so it is taken out and
  // checked here.
  expect(takeFaults()).toEqual([expect.stringContaining("http_504")]);

  await app.restart();
  await press(texts.control.recover);
  await app.see(texts.control.recoveryExplanation);
  // The first press opens the explanation and the second starts the recovery.
  await press(texts.control.recover);
  await app.see(/^حذف نية «المراجعة»/);
  // Declining the deletion keeps the intention. The rename from before the restart is then undone,
  // so the next context has to carry the first name, "الدرس".
  await press(texts.confirmCancel, /^تراجع عن: عدّلتُ/);
  await app.see(texts.chat.receipt.undone);

  await send("ماذا بقي؟", ({ app: { planning } }) => ({ message: `بقي ${planning[0].text}` }));
  await app.see(/بقي الدرس/);
  // One charge for each command received, so neither the lost answer nor its recovery may cost
  // twice.
  expect(servers.service(wylaWallets).wallets[0]!.charges).toHaveLength(
    servers.received(COMMAND_ROUTE).length,
  );
});
