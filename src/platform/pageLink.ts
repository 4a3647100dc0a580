/** Props that make a pressable a link to a page of the app. Phones have no pages, and just press it. */
export function pageLinkProps(_address: string | undefined, open: () => void): { onPress: () => void } {
  return { onPress: open };
}
