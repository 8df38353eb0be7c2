import { countOf } from "../counts";

export const wylaCredit = {
  costs: {
    perCards: (points: number, cards: number) =>
      `${countOf(points, "point")} لكل ${countOf(cards, "card", "genitive")}`,
  },
};
