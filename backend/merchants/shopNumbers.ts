/** A number that only tells one shop of a chain from another: "#4411", "No. 12", "Store 123", or one that no name has. */
const SHOP_NUMBER = / (?:# ?\d+|no\.? ?\d{2,}|(?<= (?:store|branch) )\d+|\d{5,})$/;
const SHOP = / (?:store|branch)$/;
/** What has a number of its own: two checks are seldom for the same person. */
const NUMBERED =
  /(?:^| )(?:check|cheque|transfer|wire|payment|deposit|withdrawal|account|acct|card|loan|policy|invoice|order|ticket|ref)$/;

/**
 * What is left of a name's key without the number of the shop, the likelier name first: "bun store 12" gives "bun store"
 * and "bun". Numbers that belong to a name stay: "route 66", "studio 54".
 */
export function withoutShopNumber(nameKey: string) {
  const chain = nameKey.replace(SHOP_NUMBER, '');
  if (chain === nameKey || NUMBERED.test(chain)) return [];
  return SHOP.test(chain) ? [chain, chain.replace(SHOP, '')] : [chain];
}
