/** "1,234.50" is searched as the amount 1234.50; any other text goes as it was typed. */
export function cleanSearchIfNumber(text: string) {
  const withoutCommas = text.replaceAll(',', '');
  return Number.isNaN(Number(withoutCommas)) ? text : withoutCommas;
}
