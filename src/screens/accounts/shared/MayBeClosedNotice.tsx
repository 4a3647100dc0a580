/*
 * Warns about the first account that carries a `mayBeClosedSince` date and offers two answers. "It
 * was closed" opens the close-account modal with that date passed along, and "It’s still open"
 * writes `isStillOpen: true` through the update mutation. Which account is shown isn't kept as
 * state: it is derived from `accounts` on each render, so the next flagged account takes its place
 * once this one loses its date.
 */
import { QelBanner } from '@/components/qel/QelBanner';
import { QelButton } from '@/components/qel/QelButton';
import { QelView } from '@/components/qel/QelView';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { useNavigation } from '@/navigation/useNavigation';
import type { AccountFieldsFragment, UpdateAccountMutationInput } from '@common/generated/graphql';
import { formatISODate } from '@common/lib/dates';
import { pluralize } from '@common/lib/pluralize';
import { CloseAccountModalRoute } from '../routes';
import { UPDATE_ACCOUNT } from './documents';

interface Props {
  accounts: readonly Pick<AccountFieldsFragment, 'id' | 'displayName' | 'mayBeClosedSince'>[];
  className?: string;
}

/** Says which account the net worth leaves out, since its bank doesn't tell of it any more, and asks what became of it. */
export function MayBeClosedNotice({ accounts, className }: Props) {
  const { showModal } = useNavigation();
  const updateAccount = useWrite(UPDATE_ACCOUNT);
  // The rejection is caught here because the button drops the promise with `void`, so nothing
  // further out would handle it.
  const [isSaving, save] = useLoading((input: UpdateAccountMutationInput) =>
    updateAccount({ input }).catch(alertFailedWrite),
  );
  // With three flagged accounts, the banner names the first and `others.length` is 2, which the
  // description adds as a count.
  const [account, ...others] = accounts.filter(({ mayBeClosedSince }) => mayBeClosedSince);
  // Has to stay below the hooks, which must run in the same order on every render.
  if (!account) return null;

  const { id, displayName, mayBeClosedSince: since } = account;
  return (
    <QelBanner.Root variant="warning" className={className}>
      <QelBanner.Icon />
      <QelBanner.Title>{`Was ${displayName} closed?`}</QelBanner.Title>
      <QelBanner.Description>
        {`No news since ${formatISODate(since ?? '', 'DD')}, so your net worth leaves it out from then on.`}
        {others.length > 0 && ` The same goes for ${pluralize('more account', others.length, { inclusive: true })}.`}
      </QelBanner.Description>
      <QelView className="mt-xs flex-row flex-wrap gap-xs">
        <QelButton
          disabled={isSaving}
          onPress={() => showModal(CloseAccountModalRoute, { account: { id }, day: since ?? undefined })}
        >
          It was closed
        </QelButton>
        <QelButton disabled={isSaving} onPress={() => void save({ id, isStillOpen: true })}>
          It’s still open
        </QelButton>
      </QelView>
    </QelBanner.Root>
  );
}
