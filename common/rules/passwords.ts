export const PASSWORD_LENGTH = { min: 8, max: 128 };

/** Each says what a password lacks, to be read after the field's name, or nothing. */
export const PASSWORD_RULES = {
  length({ length }: string) {
    if (length < PASSWORD_LENGTH.min) return `must be at least ${PASSWORD_LENGTH.min} characters`;
    return length > PASSWORD_LENGTH.max ? `must be at most ${PASSWORD_LENGTH.max} characters` : undefined;
  },
  digit: (password: string) => (/[0-9]/.test(password) ? undefined : 'must contain at least 1 number'),
  /** Only a sign-up asks for one. */
  symbol: (password: string) => (/[!-/:-@[-`{-~]/.test(password) ? undefined : 'must contain at least 1 symbol'),
};
