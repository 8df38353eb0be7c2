/** What the user does on the next sign-in page: the link that it ends on, or null for closing it. */
export const authPage = { visit: async (_address: string): Promise<string | null> => null };

export const canOpenAuthSession = (_origin: string) => true;
export const openAuthSession = (address: string, _returnLink: string) => authPage.visit(address);
