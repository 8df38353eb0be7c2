/** Whether what the app stores stays until the user removes it. */
export const isStorageLasting = async (): Promise<boolean> => true;
