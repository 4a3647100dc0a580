/*
 * Edits one line item of a receipt, or adds one when no `item` is passed. The item is turned into
 * form values, which the fields read and write through the form context, so they have to be
 * rendered inside `EditorForm`. On submit, `toInput` turns the values into what the write takes
 * and `saveItem` sends them. The screen closes once a save or a deletion is known to have
 * succeeded; otherwise it stays open.
 */
import { number, object, string } from 'yup';
import { CurrencyInput } from '@/components/forms/CurrencyInput';
import { Field } from '@/components/forms/Field';
import { useFormContext } from '@/components/forms/FormContext';
import { getChanges } from '@/components/forms/getChanges';
import { NumericField } from '@/components/forms/NumericField';
import { RowGroup } from '@/components/forms/RowGroup';
import { Screen } from '@/components/kit/layout/Screen';
import { DeleteRow } from '@/components/pages/DeleteRow';
import { EditorForm } from '@/components/pages/EditorForm';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { useNavigation } from '@/navigation/useNavigation';
import type { Maybe } from '@common/lib/guards';
import { formatCategory } from '@common/lib/strings';
import { nameCurrency } from '@common/rules/receipts';
import type { ReceiptItem } from '../receiptStatus';
import { MagicImportSelectCategoryScreenRoute } from '../routes';
import { useReceiptEdits } from './useReceiptEdits';

type Values = {
  price: number;
  title: string;
  /** The form holds it as a text. */
  quantity: string;
  category?: { id: string; name: string; icon?: string } | null;
};

/**
 * The form and the write disagree on types: a price of 4.5 becomes "4.5", a quantity of "2"
 * becomes 2, and a category shrinks to its id. Without a category, `categoryId` is undefined.
 */
const toInput = ({ price, title, quantity, category }: Values) => ({
  title,
  price: String(price),
  quantity: Number(quantity),
  categoryId: category?.id,
});

/**
 * Yup casts before it checks, so the quantity text "2" passes as 2, while "1.5" fails `integer`
 * and "0" fails `min`. A title of blanks is trimmed to nothing and then fails `required`.
 */
const validationSchema = object({
  price: number().required().label('Price'),
  title: string().trim().required().label('Item'),
  quantity: number().integer().min(1).required().label('Quantity'),
});

function PriceField({ currency }: Pick<Props, 'currency'>) {
  const { values, handleChangeField, handleSubmitField } = useFormContext<Values>();
  return (
    <QelView className="items-center gap-2xs p-default">
      <CurrencyInput
        autoFocus
        allowCents
        allowNullableValues
        selectTextOnFocus
        aria-label="Price"
        sign={currency ? '' : undefined}
        value={values.price}
        onChange={handleChangeField('price')}
        onSubmitEditing={handleSubmitField('price')}
        className="w-full text-center font-primary-medium text-2xl tabular-nums"
      />
      <QelText size="sm" color="secondary" className="text-center">
        {currency ? `Price of one in ${nameCurrency(currency)}` : 'Price of one'}
      </QelText>
    </QelView>
  );
}

/**
 * A picked category goes into the form's values and is not written until the form is submitted.
 */
function CategoryField() {
  const { showModal } = useNavigation();
  const { values, handleChangeField } = useFormContext<Values>();
  const { category, title } = values;
  return (
    <Field.Button
      name="category"
      label="Category"
      placeholder="Select category..."
      value={category ? formatCategory({ icon: '', ...category }) : ''}
      onPress={() =>
        showModal(MagicImportSelectCategoryScreenRoute, {
          currentCategoryId: category?.id,
          subtitle: title || 'Line item',
          onSelect: handleChangeField('category'),
        })
      }
    />
  );
}

type Props = {
  orderId: string;
  /** Of the receipt; absent for dollars. */
  currency?: Maybe<string>;
  /** Left out, the receipt gets a further item. */
  item?: ReceiptItem;
};

export function MagicImportEditLineItemScreen({ orderId, currency, item }: Props) {
  const { goBack } = useNavigation();
  // The id is enough here, because `retailTransactions` is read by `saveField` alone. Submitting
  // saves under the key "item" and deleting under the item's own id, so the delete row does not
  // show as pending during an ordinary save.
  const { saveItem, confirmItemDeletion, savingKey } = useReceiptEdits({ id: orderId });

  async function save(values: Values, opened: Values) {
    // Both sides pass through `toInput`, so they are compared in the shape that is sent. A new
    // item has nothing to compare with and sends every field.
    const changes = item ? getChanges(toInput(values), toInput(opened)) : toInput(values);
    // `saveItem` gives true, false or undefined, and just true leaves the screen. An absent id
    // marks the write as an addition.
    if (await saveItem('item', { retailLineItemId: item?.id, ...changes })) goBack();
  }

  return (
    <Screen>
      <EditorForm<Values>
        title={item ? 'Edit item' : 'Add item'}
        submitTitle="Save"
        initialValues={{
          price: Math.abs(item?.price ?? 0),
          title: item?.title ?? '',
          quantity: String(item?.quantity ?? 1),
          category: item?.category,
        }}
        overrideValidationSchema={validationSchema}
        onSubmit={save}
      >
        <RowGroup>
          <PriceField currency={currency} />
        </RowGroup>
        <RowGroup>
          <Field.Text name="title" label="Item" />
          <NumericField name="quantity" label="Quantity" />
          <CategoryField />
        </RowGroup>
        {item && (
          <DeleteRow
            title="Delete item"
            isPending={savingKey === item.id}
            onPress={() => confirmItemDeletion(item, goBack)}
          />
        )}
      </EditorForm>
    </Screen>
  );
}
