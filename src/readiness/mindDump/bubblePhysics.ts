// Runs on the interface thread. A worklet takes with it only what stands above it.

export const THOUGHT_BUBBLE_SIZE = 104;
export const MAX_THOUGHT_BUBBLES = 12;

const COLLISION_GAP = 2;
const COLLISION_IMPULSE = 0.8;
const EDGE_BOUNCE = 0.7;
/** The closing speed that squishes a bubble fully. */
const SQUEEZE_SPEED = 90;
const SPEED_CAP = 160;
const BURST_REACH_RADII = 3.2;
const BURST_PUSH = 140;

/** A thought that was let go, and where its bubble is born. */
export interface ThoughtBubble {
  id: number;
  text: string;
  x: number;
  y: number;
}

export interface BubbleArea {
  top: number;
  bottom: number;
  left: number;
  right: number;
}

/** In points and seconds; y grows downward. */
export interface BubbleBody {
  id: number;
  x: number;
  y: number;
  r: number;
  vx: number;
  vy: number;
  /** Keeps the bubbles from drifting and breathing in step. */
  phase: number;
  squish: number;
  alive: boolean;
}

export function thoughtBubbleRadius(text: string): number {
  return Math.round(Math.min(60, Math.max(44, 40 + 0.6 * text.length)));
}

export function createBody({ id, text, x, y }: ThoughtBubble, random: () => number): BubbleBody {
  const [vx, vy, phase] = [(random() - 0.5) * 160, 120 + random() * 60, random() * 2 * Math.PI];
  return { id, x, y, r: thoughtBubbleRadius(text), vx, vy, phase, squish: 0, alive: true };
}

export function addBody(world: BubbleBody[], body: BubbleBody): BubbleBody[] {
  "worklet";
  return world.some(({ id }) => id === body.id) ? world : [...world, body];
}

export function removeBody(world: BubbleBody[], id: number): BubbleBody[] {
  "worklet";
  return world.filter((body) => body.id !== id);
}

/** The burst stops its own bubble and pushes the neighbours away. */
export function burstBody(world: BubbleBody[], id: number): BubbleBody[] {
  "worklet";
  const popped = world.find((body) => body.id === id);
  if (!popped) return world;
  const reach = BURST_REACH_RADII * popped.r;
  return world.map((body) => {
    if (body === popped) return { ...body, alive: false, vx: 0, vy: 0 };
    const dx = body.x - popped.x;
    const dy = body.y - popped.y;
    const distance = Math.max(1, Math.hypot(dx, dy));
    if (!body.alive || distance > reach) return body;
    const push = (BURST_PUSH * (1 - distance / reach)) / distance;
    return { ...body, vx: body.vx + dx * push, vy: body.vy + dy * push, squish: Math.max(body.squish, 0.6) };
  });
}

function accelerate(body: BubbleBody, area: BubbleArea, seconds: number, dt: number, calm: boolean) {
  "worklet";
  if (!calm) {
    body.vx += Math.sin(seconds * 0.7 + body.phase) * 42 * dt;
    body.vy += Math.cos(seconds * 0.55 + body.phase * 1.7) * 34 * dt;
    body.vy += ((area.top + area.bottom) / 2 - body.y) * 0.2 * dt;
  }
  const damping = Math.exp(-(calm ? 5 : 0.6) * dt);
  body.vx *= damping;
  body.vy *= damping;
  // The top is a spring and no wall, since every bubble is born above it.
  body.vy += Math.max(0, area.top + body.r - body.y) * 9 * dt;
}

function collide(a: BubbleBody, b: BubbleBody) {
  "worklet";
  const distance = Math.hypot(b.x - a.x, b.y - a.y) || 0.01;
  const overlap = a.r + b.r + COLLISION_GAP - distance;
  if (overlap <= 0) return;
  const nx = (b.x - a.x) / distance;
  const ny = (b.y - a.y) / distance;
  a.x -= (nx * overlap) / 2;
  a.y -= (ny * overlap) / 2;
  b.x += (nx * overlap) / 2;
  b.y += (ny * overlap) / 2;

  const closing = (a.vx - b.vx) * nx + (a.vy - b.vy) * ny;
  if (closing <= 0) return;
  const impulse = closing * COLLISION_IMPULSE;
  a.vx -= nx * impulse;
  a.vy -= ny * impulse;
  b.vx += nx * impulse;
  b.vy += ny * impulse;
  const squeeze = Math.min(1, closing / SQUEEZE_SPEED);
  a.squish = Math.max(a.squish, squeeze);
  b.squish = Math.max(b.squish, squeeze);
}

function move(body: BubbleBody, area: BubbleArea, dt: number) {
  "worklet";
  const slowing = Math.min(1, SPEED_CAP / Math.hypot(body.vx, body.vy));
  body.vx *= slowing;
  body.vy *= slowing;
  body.x += body.vx * dt;
  body.y += body.vy * dt;
  if (body.x < area.left + body.r) {
    body.x = area.left + body.r;
    body.vx = Math.abs(body.vx) * EDGE_BOUNCE;
  }
  if (body.x > area.right - body.r) {
    body.x = area.right - body.r;
    body.vx = -Math.abs(body.vx) * EDGE_BOUNCE;
  }
  if (body.y > area.bottom - body.r) {
    body.y = area.bottom - body.r;
    body.vy = -Math.abs(body.vy) * EDGE_BOUNCE;
  }
  body.squish *= Math.exp(-5 * dt);
}

/** The world `dt` seconds later. `calm` bubbles do not drift, and soon come to rest. */
export function stepBodies(
  bodies: readonly BubbleBody[],
  area: BubbleArea,
  seconds: number,
  dt: number,
  calm: boolean,
): BubbleBody[] {
  "worklet";
  const next = bodies.map((body) => ({ ...body }));
  const live = next.filter((body) => body.alive);
  for (const body of live) accelerate(body, area, seconds, dt, calm);
  live.forEach((body, index) => {
    for (const later of live.slice(index + 1)) collide(body, later);
  });
  for (const body of live) move(body, area, dt);
  return next;
}
