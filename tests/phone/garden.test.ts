/*
 * Checks the garden that focus rounds fill: a finished round gives a flower with a card to share,
 * and a new week puts the earlier plants away as a picture. Time is moved to the end of a
 * 25-minute round, once behind the locked screen and once in front of it.
 */
import { shared } from "./device/sharing";
import { openApp } from "./openApp";

const INTENTION = "قراءة الفصل الثالث";
const MINUTE = 60_000;

test("a round that ends behind the locked screen grows a flower, which outlasts a restart and has its card", async () => {
  const app = await openApp();
  await app.type("نية التركيز", INTENTION);
  await app.press("ابدأ التركيز");
  await app.press("إشعار عادي");
  await app.leave();
  await app.pass(26 * MINUTE);
  await app.comeBack();
  await app.see(/وننتظر أختها معًا/);
  await app.pass(4000);
  await app.see(/أول وايلا الياسمين/);

  await app.restart();
  await app.press("افتح حديقتي");
  await app.see("منذ البداية: 1");
  await app.press(`وايلا الياسمين · ${INTENTION}`);
  await app.see("من حديقتي في تطبيق أوستريل");
  await app.press("مشاركة");
  await app.until(() => shared.length > 0);
  expect(shared).toMatchObject([{ mimeType: "image/png" }]);
  // The four bytes of the PNG mark that viewShot returns, decoded from base64 by the time the file
  // is shared.
  expect([...shared[0]!.content]).toEqual([0x89, 0x50, 0x4e, 0x47]);
  await app.back();
  await app.press("الدفتر");
  await app.see(/^المكتشفة: 1/);
  expect(app.shows("مشاركة")).toBe(false);
});

test("a new week puts the old meadow away, and its picture can be opened", async () => {
  const plants = ["jasmine", "rose"].map((species, index) => ({
    id: `1:${index + 1}`,
    completedAt: new Date("2026-02-26T10:00").getTime(),
    look: { species, color: "pearl", dew: true },
  }));
  const app = await openApp({ now: "2026-03-02T09:00" });
  const garden = require("@/garden/model/growthStore");
  await app.does(() => garden.restoreGardenBackup({ plants }));
  await app.press("ابدأ التركيز");
  await app.press("إشعار عادي");
  await app.skip(25 * MINUTE);
  // 2 March 2026 is a Monday, and its week is keyed by Saturday, 28 February. Plants from Thursday
  // the 26th therefore belong to the week before.
  await app.until(() => garden.getGrowthSnapshot().state.meadow.week === "2026-02-28");
  await app.press("افتح حديقتي");
  await app.press("صورة الأسبوع");
  await app.see("أسبوع هادئ");
});
