import { useEffect } from 'react';
import { addEmoji } from '@/theme/fonts';

/** A duty that begins after the first screen, since its figures come before pictures. */
export const useEmoji = () => useEffect(addEmoji, []);
