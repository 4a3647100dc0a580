/*
 * Chooses the picture by the option's type, for both the form's row and the select list, so an
 * option looks the same in either.
 */
import { BorderedAccountLogo } from '@/screens/accounts/shared/BorderedAccountLogo';
import { GoalImage } from '../shared/GoalImage';
import type { GoalAllocationOption } from '@common/lib/savingsGoals/allocationOptions';

/** An account's logo or a goal's picture. */
export function OptionPicture({ option }: { option: GoalAllocationOption }) {
  // The check also narrows the type: past it, the option has image fields and no account.
  if (option.type === 'account') return <BorderedAccountLogo account={option.account} size={40} />;
  return (
    <GoalImage
      imageStorageProvider={option.imageStorageProvider}
      imageStorageProviderId={option.imageStorageProviderId}
      showGradient={false}
      className="size-10 rounded-xs bg-background-secondary"
    />
  );
}
