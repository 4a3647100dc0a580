/*
 * Loads the signed-in member and edits the names, the birthday and the time zone in one form. The
 * fields live in the form's context, while the avatar colour is kept beside it and joins the
 * values only on saving. A save sends the changes, copies the values into the user slice and goes
 * back. The picture isn't part of this: the avatar writes it by itself.
 */
import { Field } from '@/components/forms/Field';
import { useFormContext } from '@/components/forms/FormContext';
import { getChanges } from '@/components/forms/getChanges';
import { ListSelectScreenRoute } from '@/components/forms/routes';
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
  BIRTHDAY_DATE_FORMAT,
  getMaxBirthdayDate,
  MIN_BIRTHDAY_DATE,
} from '@/screens/household/shared/financialProfile';
import { useDispatch } from '@/state/hooks';
import { updateUser } from '@/state/user/slice';
import { Common_GetMeDocument, Common_UpdateMeDocument, type UserFieldsFragment } from '@common/generated/graphql';
import { ProfileAvatar } from './ProfileAvatar';
import { getTimeZoneOptions, nameTimeZone } from './timeZones';
import { useAvatarColorSelection } from './useAvatarColorSelection';

type Values = Pick<UserFieldsFragment, 'name' | 'displayName' | 'birthday' | 'timezone'>;

/**
 * Has to be drawn inside the form, since it reads the zone from the form's context and writes it
 * back there. The stored zone comes as a prop, so it stays among the options after another one has
 * been picked.
 */
function TimeZoneField({ stored }: { stored?: string | null }) {
  const { showModal } = useNavigation();
  const { values, handleChangeField } = useFormContext<Values>();

  const open = () =>
    showModal(ListSelectScreenRoute, {
      title: 'Timezone',
      allowMultiple: false,
      options: getTimeZoneOptions(stored),
      selected: values.timezone ? [{ value: values.timezone }] : [],
      // An empty selection is ignored, so a zone can be exchanged here but not cleared.
      onChangeSelected: ([zone]) => zone && handleChangeField('timezone')(zone.value),
    });

  // Only the label is reworded: "America/New_York" shows as "America/New York", and the form keeps
  // the zone as it was.
  const shown = values.timezone && nameTimeZone(values.timezone);
  return <Field.Button name="timezone" label="Timezone" placeholder="Not set" value={shown} onPress={open} />;
}

/**
 * Mounted only once the member is loaded, because the form's initial values are read from the
 * user.
 */
function ProfileForm({ user }: { user: UserFieldsFragment }) {
  const { goBack } = useNavigation();
  const dispatch = useDispatch();
  const updateMe = useWrite(Common_UpdateMeDocument);
  const { displayAvatarColor, selectAvatarColor } = useAvatarColorSelection(user.avatarColor);

  async function save(values: Values, opened: Values) {
    const { name, displayName, birthday, timezone } = values;
    // Trimmed before the comparison, so "Ada " typed over a stored "Ada" is compared as "Ada".
    const input = { name: name.trim(), displayName: displayName.trim(), birthday, timezone };
    // The colour isn't a form value, so it is added to both sides under the same key. A missing
    // stored colour is made null because displayAvatarColor is null, not undefined, when there is
    // none.
    const changes = getChanges(
      { ...input, avatarColor: displayAvatarColor },
      { ...opened, avatarColor: user.avatarColor ?? null },
    );
    // The steps below are skipped only if the handler throws again; if it returns, they run as
    // after a success.
    await updateMe({ input: changes }).catch(alertUnlessRefused);
    // The slice writes display_name where the API has displayName. All four values are passed,
    // changed or not, with the names trimmed as they were sent.
    dispatch(updateUser({ name: input.name, display_name: input.displayName, birthday, timezone }));
    goBack();
  }

  return (
    <EditorForm<Values>
      submitTitle="Save"
      initialValues={{
        name: user.name,
        displayName: user.displayName,
        birthday: user.birthday,
        timezone: user.timezone,
      }}
      onSubmit={save}
    >
      <ProfileAvatar user={user} color={displayAvatarColor} onSelectColor={selectAvatarColor} />
      <RowGroup>
        <Field.Text name="name" label="Full Name" textContentType="name" required />
        <Field.Text
          name="displayName"
          label="Display Name"
          description="We'll address you by this name in the app and emails"
          required
        />
        <Field.Date
          name="birthday"
          label="Birthday"
          placeholder="Not set"
          dateFormat={BIRTHDAY_DATE_FORMAT}
          minDate={MIN_BIRTHDAY_DATE}
          maxDate={getMaxBirthdayDate()}
        />
        <TimeZoneField stored={user.timezone} />
      </RowGroup>
    </EditorForm>
  );
}

export function ProfileSettingsScreen() {
  const { data, error, refetch } = useQuery(Common_GetMeDocument);
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  return (
    <Screen screenError={screenError}>
      <DemoHouseholdOverlay>
        {data ? <ProfileForm user={data.me} /> : <PageSkeleton shape="groups" />}
      </DemoHouseholdOverlay>
    </Screen>
  );
}
