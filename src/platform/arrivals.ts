/**
 * Whether every part of the app that was asked for is here, or has failed to come. The start's time limits
 * count only then. A phone has all its parts.
 */
export const useAllArrived = (): boolean => true;
