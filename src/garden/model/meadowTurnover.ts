export interface MeadowRule<Flower> {
  kindOf(flower: Flower): unknown;
  /** True for a flower that is to be spared. */
  keep?(flower: Flower): boolean;
}

export interface MeadowTurn<Flower> {
  plant: Flower;
  replaces: Flower | null;
}

/** The position of the first flower of the most common kind, so that a full meadow stays varied; -1 for none. */
export function meadowGivesWay<Flower>(
  flowers: readonly Flower[],
  { kindOf, keep }: MeadowRule<Flower>,
): number {
  const counts = new Map<unknown, number>();
  for (const kind of flowers.map(kindOf)) counts.set(kind, (counts.get(kind) ?? 0) + 1);
  const spares = keep && !flowers.every(keep);
  const shares = flowers.map((flower) => (spares && keep(flower) ? 0 : counts.get(kindOf(flower))!));
  return shares.indexOf(Math.max(...shares));
}

/** Replays the arrivals in a meadow of limited size. Without a rule the oldest flower gives way. */
export function meadowTurnover<Flower>(
  plants: readonly Flower[],
  capacity: number,
  rule?: MeadowRule<Flower>,
): { flowers: Flower[]; turns: MeadowTurn<Flower>[] } {
  const hasRoom = Number.isInteger(capacity) && capacity > 0;
  const flowers: Flower[] = [];
  const turns = plants.map((plant) => {
    if (!hasRoom) return { plant, replaces: null };
    const [replaces = null] =
      flowers.length < capacity ? [] : flowers.splice(rule ? meadowGivesWay(flowers, rule) : 0, 1);
    flowers.push(plant);
    return { plant, replaces };
  });
  return { flowers, turns };
}
