/** The parser's no to a plan, an action or choices. Nothing of what it refused has run. */
export class PlanRefusal extends Error {
  override readonly name = "PlanRefusal";

  constructor(readonly code: string) {
    super(code);
  }
}

export function demand(holds: unknown, code: string): asserts holds {
  if (!holds) throw new PlanRefusal(code);
}
