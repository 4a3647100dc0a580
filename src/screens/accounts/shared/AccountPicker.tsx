/*
 * Looks up an account by its id and shows its name and logo in a form row that can be pressed.
 */
import type { Maybe } from '@common/lib/guards';
import { truncate } from '@common/lib/strings';
import { InputRow, type InputRowProps } from '@/components/forms/InputRow';
import { useGetAccount } from './useGetAccount';
import { AccountLogo } from './AccountLogo';

const MAX_NAME_LENGTH = 30;

type Props = Pick<InputRowProps, 'error' | 'disabled' | 'showDivider' | 'alwaysShowChevron'> & {
  accountId: Maybe<string>;
  onPress: () => void;
};

/** A form row that shows the chosen account. The caller opens `SelectAccountScreenRoute`. */
export function AccountPicker({ accountId, ...row }: Props) {
  // While there is no account, `value` and `icon` are empty too and the placeholder can show.
  // `onPress` reaches the button through `row`, which is spread last.
  const { account } = useGetAccount(accountId);
  return (
    <InputRow.Button
      title="Account"
      placeholder="Select an account"
      value={account && truncate(account.displayName, MAX_NAME_LENGTH)}
      primitiveValueProps={{ lines: 1 }}
      icon={account && <AccountLogo account={account} />}
      {...row}
    />
  );
}
