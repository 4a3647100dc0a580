/*
 * Loads a merchant, picks the one stream to edit and turns both into form values; saving turns the
 * form back into the smallest input that expresses the change. The choice of stream comes first,
 * since the initial values, the other streams, the toasts and the streamId in the request all
 * depend on it. While another stream exists, the request names the edited one. After a save the
 * screen compares how the stream was loaded with what the form now says, to decide which toast to
 * show, and then either calls onSave or closes.
 */
import { pick } from 'es-toolkit';
import { useMemo } from 'react';
import { Field } from '@/components/forms/Field';
import { RowGroup } from '@/components/forms/RowGroup';
import { Empty } from '@/components/kit/feedback/Empty';
import { Screen } from '@/components/kit/layout/Screen';
import { EditorForm } from '@/components/pages/EditorForm';
import { PageSkeleton } from '@/components/pages/PageSkeleton';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { alertUnlessRefused } from '@/lib/errors/alerts';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { ContextMenuNavButton } from '@/navigation/bars/ContextMenuNavButton';
import { NavBar } from '@/navigation/bars/NavBar';
import { makeLayoutComponent } from '@/navigation/layouts';
import { useNavigation } from '@/navigation/useNavigation';
import { RecurringStatusFormValues } from '@common/lib/recurring/streams';
import { useNotRecurringToast } from './shared/useMarkAsNotRecurring';
import { GET_MERCHANT_QUERY, UPDATE_MERCHANT } from './documents';
import {
  chooseStream,
  editMerchantFormSchema,
  getEditMerchantInitialValues,
  listOtherStreams,
  transformFormValuesToInput,
  type EditMerchantValues,
} from './editMerchantValues';
import { MerchantLogoEditor } from './MerchantLogoEditor';
import { MerchantRecurringFields } from './MerchantRecurringFields';
import { OtherStreams } from './OtherStreams';
import { useDeleteMerchant } from './useDeleteMerchant';

const NOW_RECURRING = {
  variant: 'success',
  title: 'Marked merchant as recurring',
  description: 'It now shows up on your recurring calendar.',
} as const;

interface Props {
  merchantId: string;
  /** What to edit of several recurring items that the merchant has; absent for the first. */
  streamId?: string;
  /** Runs once the merchant is gone and this screen has closed. */
  afterDelete?: () => void;
  /** Without the menu, and so without the deletion. */
  hideOptions?: boolean;
  /** Runs after a save, in place of closing the screen. */
  onSave?: () => void;
  /** Laid over the merchant's own values. */
  initialValues?: Partial<EditMerchantValues>;
}

/** Renames a merchant, gives it a logo, says whether it is recurring, and deletes it. */
export function EditMerchantScreen({ merchantId, streamId, afterDelete, hideOptions, onSave, initialValues }: Props) {
  const { goBack } = useNavigation();
  // The same id is passed twice because the document declares it in two forms: a single ID for the
  // merchant and its streams, and a list of UUIDs for the transaction filter.
  const { data, error, refetch } = useQuery(GET_MERCHANT_QUERY, {
    variables: { merchantId, merchantIds: [merchantId] },
  });
  // An error counts just while there is no data, so a reload that fails leaves a loaded form in
  // place.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  const updateMerchant = useWrite(UPDATE_MERCHANT);
  const tellOfEnd = useNotRecurringToast();
  const toast = useToast(QelToast);
  // The list items wrap their stream; until the data is there the list is empty, so the lines
  // below need no case for loading.
  const streams = data?.recurringTransactionStreams.map(({ stream }) => stream) ?? [];
  // Undefined while loading and null when the server has no such merchant. The return below tells
  // the two apart by looking at data.
  const merchant = data?.merchant && chooseStream(data.merchant, streams, streamId);
  // A former stream is edited when there is no current one. That is also the case when streamId
  // names the former stream, as chooseStream then sets the current one to null.
  const edited = merchant?.recurringTransactionStream ?? merchant?.formerRecurringTransactionStream;
  const otherStreams = merchant ? listOtherStreams(merchant, streams, edited?.id) : [];
  // The latest transaction's amount decides between income and expense for a merchant without a
  // known stream amount. Without transactions it is undefined.
  const stored = merchant && getEditMerchantInitialValues(merchant, data.allTransactions.results[0]?.amount);
  const remove = useDeleteMerchant(merchant, afterDelete);

  // makeLayoutComponent gives a component, so it is kept between renders and made again when
  // remove changes.
  const menu = useMemo(
    () =>
      makeLayoutComponent(ContextMenuNavButton, {
        accessibilityLabel: 'More',
        actions: [{ title: 'Delete merchant', icon: 'trash', style: 'destructive', onPress: () => void remove() }],
      }),
    [remove],
  );

  async function save(values: EditMerchantValues, opened: EditMerchantValues) {
    // What the caller has filled in counts as changed.
    const given = stored && pick(stored, Object.keys(initialValues ?? {}) as (keyof EditMerchantValues)[]);
    // For the keys that the caller filled in, the stored value replaces the opened one. If the
    // caller gives isRecurring true and false is stored, the form opened with true and would show
    // no change; compared with the stored false it counts as one, and the recurrence is sent.
    const { recurrence, ...input } = transformFormValuesToInput(values, { ...opened, ...given });
    // The streamId is added when there are others to confuse it with. When recurrence is undefined
    // it stays so, and the spread on the next line then leaves the key out.
    const ofStream = recurrence && otherStreams.length > 0 ? { ...recurrence, streamId: edited?.id } : recurrence;
    await updateMerchant({ input: { ...input, ...(ofStream && { recurrence: ofStream }) } }).catch(alertUnlessRefused);
    // Holds the stream just if it was active when loaded, so the two toasts below exclude each
    // other: one needs a stream here, the other needs none.
    const stream = merchant?.hasActiveRecurringStreams && edited;
    if (stream && !values.isRecurring) {
      // Streams that are off don't count as several. With an active phone bill beside the edited
      // one this is true; with just a former one beside it, false.
      tellOfEnd({ streamId: stream.id, isOneOfSeveral: otherStreams.some(({ isOff }) => !isOff) });
    }
    // A merchant that is saved as recurring but canceled gets no toast.
    if (!stream && values.isRecurring && values.isActive === RecurringStatusFormValues.Active) {
      toast.open(NOW_RECURRING);
    }
    if (onSave) onSave();
    else goBack();
  }

  // Three states follow from data and merchant: a skeleton before the data, an empty page when the
  // data has no merchant, and the form once stored exists. The caller's initialValues are spread
  // last and so win over the stored ones. The delete menu waits for the merchant.
  return (
    <Screen screenError={screenError}>
      <NavBar
        title="Edit merchant"
        left={!hideOptions && merchant ? { component: menu } : null}
        right={{ icon: 'x', onPress: () => goBack() }}
      />
      {!data && <PageSkeleton shape="groups" />}
      {data && !merchant && <Empty icon="search" title="Nothing found" subtitle="It may have been deleted." />}
      {stored && (
        <EditorForm<EditMerchantValues>
          submitTitle="Save"
          initialValues={{ ...stored, ...initialValues }}
          enableReinitialize
          overrideValidationSchema={editMerchantFormSchema}
          onSubmit={save}
        >
          <MerchantLogoEditor merchantId={merchantId} logoUrl={merchant.logoUrl} />
          <RowGroup>
            <Field.Text
              name="name"
              label="Name"
              placeholder="Merchant name..."
              autoCorrect={false}
              required
              hideRequiredIndicator
            />
          </RowGroup>
          <MerchantRecurringFields />
          {otherStreams.length > 0 && <OtherStreams merchantId={merchantId} streams={otherStreams} reload={refetch} />}
        </EditorForm>
      )}
    </Screen>
  );
}
