import { groupBy } from 'es-toolkit';
import { QelBanner } from '@/components/qel/QelBanner';
import { QelButton } from '@/components/qel/QelButton';
import { gql } from '@/lib/graphQl/gql';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import type { Mobile_GetDoubledAccountsQuery } from '@common/generated/graphql';
import { adviseOnList } from './adviseOnList';

export const GET_DOUBLED_ACCOUNTS = gql(`
  query Mobile_GetDoubledAccounts($accountIds: [UUID!]!) {
    doubledAccounts(accountIds: $accountIds) {
      isImported
      isSelfKept
      account {
        id
        displayName
        isManual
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

/** Says of a list which accounts have parts of it. What only one has may also be the history of that one. */
function describeList(doubles: Doubled[]) {
  const { account, double } = doubles[0]!;
  const advice = adviseOnList(double.displayName, { isLinked: !account.isManual });
  const [last, ...others] = doubles.map((each) => each.account.displayName).reverse();
  if (others.length === 0) return [describe(doubles[0]!), advice];
  return [`It has the same transactions as ${others.reverse().join(', ')} and ${last}.`, advice];
}

/** Says which of these accounts seem to count twice, as when a bank was linked whose file had been imported, and leads to the second. */
export function DoubledAccountsNotice({ accountIds }: { accountIds: readonly string[] }) {
  const { showModalByName } = useNavigation();
  const { data, refetch } = useQuery(GET_DOUBLED_ACCOUNTS, {
    variables: { accountIds: [...accountIds] },
    skip: accountIds.length === 0,
  });
  useReloadOn(['accounts', 'transactions'], refetch);
  // A list for all accounts is one thing to mend, however many of them have parts of it.
  const notices = groupBy(data?.doubledAccounts ?? [], ({ account, double, isSelfKept }) =>
    isSelfKept ? double.id : account.id + double.id,
  );
  return Object.entries(notices).map(([key, doubles]) => {
    const { double, isSelfKept } = doubles[0]!;
    const texts = isSelfKept ? describeList(doubles) : doubles.map(describe);
    return (
      <QelBanner.Root key={key} variant="warning" className="self-stretch">
        <QelBanner.Icon />
        <QelBanner.Title>{`${double.displayName} may count twice`}</QelBanner.Title>
        {texts.map((text, index) => (
          <QelBanner.Description key={text} className={index > 0 ? 'mt-xs' : undefined}>
            {text}
          </QelBanner.Description>
        ))}
        <QelButton
          className="mt-xs self-start"
          onPress={() => showModalByName('EditAccount', { accountId: double.id })}
        >
          {`Edit ${double.displayName}`}
        </QelButton>
      </QelBanner.Root>
    );
  });
}
