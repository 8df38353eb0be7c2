import { focusRoomsStrings as texts } from "@/core/texts/focusRoomsStrings";
import { anotherAuraName, distinctNames } from "./auraNames";
import { roomErrorMessage } from "./roomErrorMessage";
import { sessionWhenLabel } from "./sessionWhenLabel";

const aura = { adjective: 0, palette: 5, rim: 1, symbol: 0 };
const at = (time: string) => new Date(`2026-03-${time}`).getTime();

test.each(["constructor", "__proto__", "no_such_code", null])(
  "the server's code %p reads as unknown",
  (code) => {
    expect(roomErrorMessage(code)).toBe(texts.errors.unknown);
  },
);

test("equal names are told apart, and another alias keeps the light", () => {
  expect(distinctNames(["أ", "ب", " أ "].map((customName) => ({ aura, customName })))).toEqual([
    "أ",
    "ب",
    "أ 2",
  ]);
  expect(anotherAuraName(aura, Number.NaN)).toEqual({ ...aura, adjective: 31, symbol: 34 });
});

test.each([
  ["02T17:59", "اليوم 17:59"],
  ["02T18:00", "الليلة 18:00"],
  ["03T00:30", "غدًا 00:30"],
  ["01T09:00", "الأحد 09:00"],
])("%s is %s", (time, label) => expect(sessionWhenLabel(at(time), at("02T09:00"))).toBe(label));
