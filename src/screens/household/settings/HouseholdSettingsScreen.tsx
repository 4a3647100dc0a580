/*
 * Loads the household's name and address, lets a member edit them in one form, and sends back the
 * changes. A skeleton stands in until the query has data; then the picked fields become the form's
 * initial values. The inner form reads the live values from the form's context, so the country
 * chosen there decides the labels and options of the state and zip code fields. On saving, the
 * current and the opening values go through `getChanges`, whose result is the input of the
 * mutation.
 */
import { pick } from 'es-toolkit';
import { Field } from '@/components/forms/Field';
import { useFormContext } from '@/components/forms/FormContext';
import { getChanges } from '@/components/forms/getChanges';
import { RowGroup } from '@/components/forms/RowGroup';
import { Screen } from '@/components/kit/layout/Screen';
import { EditorForm } from '@/components/pages/EditorForm';
import { PageSkeleton } from '@/components/pages/PageSkeleton';
import { DemoHouseholdOverlay } from '@/components/privacy/DemoHouseholdOverlay';
import { alertUnlessRefused } from '@/lib/errors/alerts';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import {
  Common_GetMyHouseholdDocument,
  Common_UpdateMyHouseholdDocument,
  type HouseholdFieldsFragment,
} from '@common/generated/graphql';
import { COUNTRY_OPTIONS, getAddressForm } from '../shared/countries';

/**
 * Every field is optional here, so `country` may be undefined; `getAddressForm` accepts that.
 */
type Values = Partial<Omit<HouseholdFieldsFragment, '__typename' | 'id'>>;

/**
 * Leaves out the name, which therefore survives a change of country.
 */
const NO_ADDRESS = { address: '', city: '', state: '', zipCode: '' };

function HouseholdSettingsInnerForm() {
  const { values, setValues } = useFormContext<Values>();
  const { stateLabel, stateOptions, zipCodeLabel } = getAddressForm(values.country);

  // An address in another country is another address.
  function changeCountry(country: unknown) {
    // Picking the country that is already set leaves the typed address alone. Going from US to CA
    // clears a state such as OR, which isn't among the provinces offered next. The blanks are
    // spread after `values` so that they win.
    if (country !== values.country) void setValues({ ...values, ...NO_ADDRESS, country: country as string });
  }

  return (
    <>
      <RowGroup>
        <Field.Text name="name" label="Name" placeholder="Household name" />
      </RowGroup>
      <RowGroup title="Address">
        <Field.Picker
          name="country"
          label="Country"
          placeholder="Select"
          options={COUNTRY_OPTIONS}
          onValueChange={changeCountry}
        />
        <Field.Text
          name="address"
          label="Address"
          placeholder="Street and number"
          textContentType="fullStreetAddress"
        />
        <Field.Text name="city" label="City" placeholder="City" textContentType="addressCity" />
        <Field.Picker name="state" label={stateLabel} placeholder="Select" options={stateOptions} />
        <Field.Text name="zipCode" label={zipCodeLabel} placeholder={zipCodeLabel} textContentType="postalCode" />
      </RowGroup>
    </>
  );
}

export function HouseholdSettingsScreen() {
  const { goBack } = useNavigation();
  const { data, error, refetch } = useQuery(Common_GetMyHouseholdDocument);
  // With data on hand the error is passed as false, so a later failed fetch doesn't put a screen
  // error in place of a form in use.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  const updateHousehold = useWrite(Common_UpdateMyHouseholdDocument);

  async function save(values: Values, opened: Values) {
    await updateHousehold({ input: getChanges(values, opened) }).catch(alertUnlessRefused);
    goBack();
  }

  return (
    <Screen screenError={screenError}>
      <DemoHouseholdOverlay>
        {data ? (
          <EditorForm<Values>
            submitTitle="Save"
            initialValues={pick(data.myHousehold, ['name', 'country', 'address', 'city', 'state', 'zipCode'])}
            enableReinitialize
            onSubmit={save}
          >
            <HouseholdSettingsInnerForm />
          </EditorForm>
        ) : (
          <PageSkeleton shape="groups" />
        )}
      </DemoHouseholdOverlay>
    </Screen>
  );
}
