/** The texts on screen for the values of an enumeration. A value without a text has no entry. */
export type Labels = Readonly<Partial<Record<number, string>>>;
