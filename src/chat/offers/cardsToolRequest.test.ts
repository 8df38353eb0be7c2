/*
 * Checks that stopping a replaced receiver leaves the newer one in place, and that a request
 * without a receiver answers false.
 */
import { receiveCardsToolRequest, requestCardsTool } from "./cardsToolRequest";

test("a receiver that was replaced can't take its successor away", () => {
  const stopFirst = receiveCardsToolRequest(() => false);
  const stopSecond = receiveCardsToolRequest(() => true);
  stopFirst();
  expect(requestCardsTool("text", "درس")).toBe(true);
  stopSecond();
  expect(requestCardsTool("text", "درس")).toBe(false);
});
