import { createContext, use } from 'react';

/**
 * True around the fields of a form that is being sent. What would be entered then is neither sent nor kept, so text fields
 * and pressables take nothing until the answer is there. The top bar isn't part of a form, so people can leave all the same.
 */
export const FormHold = createContext(false);

export const useIsHeld = () => use(FormHold);
