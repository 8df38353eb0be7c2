/** A second that has begun counts whole, so that zero shows only at the end. */
export function campaignCountdown(endsAt: number, now: number) {
  const left = Math.max(0, Math.ceil((endsAt - now) / 1000));
  return {
    days: Math.floor(left / 86_400),
    hours: Math.floor(left / 3600) % 24,
    minutes: Math.floor(left / 60) % 60,
    seconds: left % 60,
  };
}
