/*
 * Lets the user pick the side of the balance sheet and then a type and subtype from the options of
 * that side. The form holds the state: the group narrows the options, and a choice on the pushed
 * list screen is written back as type and subtype together. An account that supports holdings gets
 * no side picker and is offered brokerage types alone.
 */
import { AccountGroup, AccountTypeName } from '@common/constants/accounts';
import { Field } from '@/components/forms/Field';
import { useFormContext } from '@/components/forms/FormContext';
import type { ListOption } from '@/components/forms/listSelect/options';
import { ListSelectScreenRoute } from '@/components/forms/routes';
import { errorAlert } from '@/lib/errors/alerts';
import { useNavigation } from '@/navigation/useNavigation';
import { fromTypeValue, toTypeValue, useCachedAccountTypeOptions } from '../manual/useCachedAccountTypeOptions';
import { getDerivedAccountFlags } from '../shared/accountFlags';
import type { EditableAccount, EditAccountValues } from './editAccountForm';

const GROUP_OPTIONS = [
  { value: AccountGroup.ASSET, label: 'Asset' },
  { value: AccountGroup.LIABILITY, label: 'Liability' },
];

/** The side that the account stands on, and its type among those of that side. */
export function AccountTypeFields({ account }: { account: EditableAccount }) {
  const { push } = useNavigation();
  const { values, initialValues, handleChangeField } = useFormContext<EditAccountValues>();
  const { isSynced, areHoldingsSupported: mustStayInvestment } = getDerivedAccountFlags(account);
  const types = useCachedAccountTypeOptions({
    asset: values.group === AccountGroup.ASSET,
    synced: isSynced,
    allowedTypes: mustStayInvestment ? [AccountTypeName.BROKERAGE] : undefined,
    // An institution that reports only a balance has no holdings to show.
    excludedTypes: isSynced && !mustStayInvestment ? [AccountTypeName.BROKERAGE] : undefined,
  });

  // The cached options may lack the current subtype, for instance before they have loaded, so an
  // unchanged subtype falls back to the name that came with the account. Otherwise the label is
  // empty, as after a change of side.
  const label =
    types.getSubtypeOptions(values.type).find(({ value }) => value === values.subtype)?.label ??
    (values.subtype === account.subtype.name ? account.subtype.display : '');

  // Type and subtype are one choice, and a subtype name alone doesn't tell its type, so the two
  // are set together.
  function setType({ type, subtype }: Pick<EditAccountValues, 'type' | 'subtype'>) {
    handleChangeField('type')(type);
    handleChangeField('subtype')(subtype);
  }

  // Leaving the initial side clears the type, and the null subtype then fails validation until a
  // new type is chosen. Coming back restores the initial pair: from asset to liability and back to
  // asset, the form has its first type again. Picking the current side must return early, or it
  // would discard a type chosen since.
  function changeGroup(group: unknown) {
    if (group === values.group) return;
    setType(group === initialValues.group ? initialValues : { type: '', subtype: null });
  }

  function chooseType() {
    // After a failed load there may be nothing to list, so a press tries the load again instead of
    // opening the screen.
    if (types.error) return void types.refetch().catch(errorAlert);
    push(ListSelectScreenRoute, {
      title: 'Account type',
      allowMultiple: false,
      allowFooter: false,
      options: types.groupedOptions.map((group) => ({
        title: group.label,
        options: group.options.map((option) => ({ title: option.label, value: option.value })),
      })),
      selected: [{ title: label, value: toTypeValue(values.type, values.subtype) }],
      // An empty selection is ignored, which keeps the type that was set before.
      onChangeSelected: ([choice]: ListOption[]) => choice && setType(fromTypeValue(choice.value)),
    });
  }

  return (
    <>
      {!mustStayInvestment && (
        <Field.Picker name="group" label="Counts as" options={GROUP_OPTIONS} onValueChange={changeGroup} />
      )}
      <Field.Button
        name="subtype"
        label="Type"
        value={label}
        placeholder="Choose a type..."
        loading={types.isLoadingInitialData}
        disabled={types.isLoadingInitialData}
        onPress={chooseType}
      />
    </>
  );
}
