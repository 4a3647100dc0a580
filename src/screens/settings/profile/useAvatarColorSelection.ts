import { useState } from 'react';

/** The colour to draw and to save. Until one is picked it follows the stored one. */
export function useAvatarColorSelection(storedColor: string | null | undefined) {
  const [picked, selectAvatarColor] = useState<string>();
  const displayAvatarColor = picked ?? storedColor ?? null;
  return { displayAvatarColor, selectAvatarColor };
}
