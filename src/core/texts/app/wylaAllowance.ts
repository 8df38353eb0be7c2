import { countOf } from "../counts";

function priced(what: string, points: number): string {
  if (points === 1) return `${what} بنقطة`;
  return points === 2 ? `${what} بنقطتين` : `${what} بـ${countOf(points, "point")}`;
}

export const wylaAllowance = {
  sampleLeft: (messages: number) =>
    `${messages === 2 ? "بقيت رسالتان" : `بقيت ${countOf(messages, "message")}`} في تعارفنا`,
  eachMessage: (points: number) => priced("كل رسالة", points),
  eachCardSet: (points: number) => priced("كل مجموعة بطاقات", points),
};
