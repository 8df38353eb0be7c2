interface Screen {
  hasCompanionAtmosphere: boolean;
  height: number;
  isTabletLayout: boolean;
}

/** Where the focus composition stands, in points; higher over a companion, so that the person is seen. */
export function getFocusCompositionTargetY(screen: Screen): number {
  if (!screen.hasCompanionAtmosphere) return 24;
  const most = screen.isTabletLayout ? 88 : 72;
  return 24 - Math.min(most, Math.max(52, screen.height * 0.075));
}
