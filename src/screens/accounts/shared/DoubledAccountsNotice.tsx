import { QelBanner } from '@/components/qel/QelBanner';
import { QelButton } from '@/components/qel/QelButton';
import { gql } from '@/lib/graphQl/gql';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import type { Mobile_GetDoubledAccountsQuery } from '@common/generated/graphql';

export const GET_DOUBLED_ACCOUNTS = gql(`
  query Mobile_GetDoubledAccounts($accountIds: [UUID!]!) {
    doubledAccounts(accountIds: $accountIds) {
      isImported
      account {
        id
        displayName
      }
      double {
        id
        displayName
        isManual
      }
    }
  }
`);

type Doubled = Mobile_GetDoubledAccountsQuery['doubledAccounts'][number];

function describe({ account, double, isImported }: Doubled) {
  if (!double.isManual) {
    const other = account.displayName === double.displayName ? `the other ${account.displayName}` : account.displayName;
    return `It looks the same as ${other}. If both are one account, delete either: the other stays up to date.`;
  }
  return [
    `It has the same transactions as ${account.displayName}. If both are the same account, delete ${double.displayName}.`,
    ...(isImported
      ? [`You can then import its file into ${account.displayName}, which adds only what is missing there.`]
      : []),
  ].join(' ');
}

/** Says which of these accounts seem to count twice, as when a bank was linked whose file had been imported, and leads to the second. */
export function DoubledAccountsNotice({ accountIds }: { accountIds: readonly string[] }) {
  const { showModalByName } = useNavigation();
  const { data, refetch } = useQuery(GET_DOUBLED_ACCOUNTS, {
    variables: { accountIds: [...accountIds] },
    skip: accountIds.length === 0,
  });
  useReloadOn(['accounts', 'transactions'], refetch);
  return data?.doubledAccounts.map((doubled) => (
    <QelBanner.Root key={doubled.account.id + doubled.double.id} variant="warning" className="self-stretch">
      <QelBanner.Icon />
      <QelBanner.Title>{`${doubled.double.displayName} may count twice`}</QelBanner.Title>
      <QelBanner.Description>{describe(doubled)}</QelBanner.Description>
      <QelButton
        className="mt-xs self-start"
        onPress={() => showModalByName('EditAccount', { accountId: doubled.double.id })}
      >
        {`Edit ${doubled.double.displayName}`}
      </QelButton>
    </QelBanner.Root>
  ));
}
