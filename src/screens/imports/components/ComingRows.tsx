/*
 * Shows statement entries as list rows by sending them to the server in GET_PREVIEWED_ROWS and
 * laying its answer over what the file says. Request and answer are matched by position, so the
 * order of entries must be the same in both. Until an answer fits, names and categories come from
 * the file itself.
 */
import { View } from 'react-native';
import { RowGroup } from '@/components/forms/RowGroup';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { useQuery } from '@/lib/graphQl/useQuery';
import { Transaction } from '@/screens/transactions/components/Transaction';
import { formatISODate } from '@common/lib/dates';
import type { Entry } from '@common/rules/statements/reading';
import { GET_PREVIEWED_ROWS } from '../documents';
import type { useMappings } from '../useMappings';

interface Props extends Pick<ReturnType<typeof useMappings>, 'accountOf' | 'categories' | 'isHistory'> {
  entries: readonly (Entry & { isTransfer: boolean })[];
  isOwn: boolean;
  /** Has money in and money out change places, where the rows don't say by themselves which is which. */
  onSwap?: () => void;
}

/** Some rows of a file as they will stand in the list. */
export function ComingRows({ entries, isOwn, isHistory, accountOf, categories, onSwap }: Props) {
  // Each entry is sent in the shape the query takes, with cents turned into a decimal amount: 1250
  // becomes 12.5. The account is looked up per entry, because rows of one file may belong to
  // different accounts.
  const rows = entries.map((entry) => {
    const { cents, category, categoryGroup, hasShares = false, isTransfer, merchant, method, statement } = entry;
    const { id, type } = accountOf(entry);
    const said = { category, categoryGroup, merchant, method, statement };
    return { ...said, amount: cents / 100, accountId: id, accountType: type, hasShares, isHistory, isOwn, isTransfer };
  });
  const { data, error, isDataAvailable, refetch } = useQuery(GET_PREVIEWED_ROWS, { variables: { rows } });
  // Either the query says its data is available, or the answer has as many rows as were asked for.
  // Otherwise positions could pair a row with another row's merchant, so the answer is dropped and
  // the file's own values show.
  const previewed = isDataAvailable || data?.previewedStatementRows.length === rows.length ? data : undefined;
  // An answer that can still be shown wins over an error.
  if (error && !previewed) return <InlineError title="We couldn't show what will come in" onRetry={refetch} />;
  return (
    <RowGroup title="How it will look" isList>
      {entries.map((entry, index) => {
        // Until the server has said how it will be, a row stands there as in the file.
        const {
          merchantName = entry.merchant || entry.statement,
          category,
          isChosen,
        } = previewed?.previewedStatementRows[index] ?? {};
        // The file's category wins where it is found in categories, unless the server marks its
        // own as chosen. Before an answer, isChosen and category are undefined, so the file's
        // category shows if it is found, and otherwise no icon or category name.
        const shown = (!isChosen && categories.find(entry.category)) || category;
        return (
          <Transaction
            key={entry.line}
            name={merchantName}
            amount={entry.cents / 100}
            icon={shown?.icon}
            showDivider={index > 0}
            transactionDetails={
              <QelText size="sm" color="secondary" numberOfLines={2} className="shrink">
                {[formatISODate(entry.date, 'DD'), shown?.name, accountOf(entry).name].filter(Boolean).join(' · ')}
              </QelText>
            }
          />
        );
      })}
      {onSwap && (
        <View className="border-t border-divider-primary px-default py-xs">
          <QelButton variant="text" colorScheme="secondary" className="self-start" onPress={onSwap}>
            Swap money in and out
          </QelButton>
        </View>
      )}
    </RowGroup>
  );
}
