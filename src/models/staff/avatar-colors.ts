const avatarColors = [
  '#EB5B51',
  '#FF8379',
  '#B579BF',
  '#6F5899',
  '#F8C674',
  '#488AFF',
  '#03A9F4',
  '#6ACEDB',
  '#5FAABE',
  '#89D08C',
];

/** The background of a new person's initials, which replace a missing photo. */
export const randomAvatarColor = (): string => avatarColors[Math.floor(Math.random() * avatarColors.length)];
