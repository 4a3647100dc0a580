import type { AccountMaskFieldsMobileFragment } from '@common/generated/graphql';
import { Text, type TextProps } from '@/components/kit/text/Text';

export const formatMask = (mask: string) => `• • • • ${mask}`;

type Props = Omit<TextProps, 'children'> & { account: AccountMaskFieldsMobileFragment };

/** The last digits of an account's number, or its kind when it has none. */
export function AccountMask({ account, ...props }: Props) {
  return (
    <Text selectable {...props}>
      {account.mask ? formatMask(account.mask) : account.subtype.display}
    </Text>
  );
}
