/**
 * Tells attempts that overtake each other apart: each call begins one, and answers whether it is
 * still the latest. Whoever only wants to void the others drops the answer.
 */
export function createLatest(): () => () => boolean {
  let latest = 0;
  return () => {
    latest += 1;
    const own = latest;
    return () => own === latest;
  };
}
