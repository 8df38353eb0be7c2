/** The side of the halo's square, in points. */
export const HALO_SIZE = 148;
export const HALO_CENTER = HALO_SIZE / 2;
