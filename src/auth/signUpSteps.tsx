import { StyleSheet, View } from 'react-native';
import { AppText, colours, Field, Icon, PageHead, PdpaConsent, PhoneField, space } from '@/kit';
import { NoDataPicture } from '@/images/Illustrations';
import { StepHeading } from './StepHeading';
import type { SignUpForm } from './signUpRequests';
import { usernameRules } from './signUpRules';

/** What the steps of a registration show; the requests behind their buttons are the screen's. */

interface Props {
  form: SignUpForm;
  onChange: (typed: Partial<SignUpForm>) => void;
}

/** Who isn't an owner tells name, e-mail address and phone number, and agrees to the privacy notice. */
export function PublicForm({ form, onChange }: Props) {
  return (
    <>
      <Field
        kind="name"
        label="Name"
        placeholder="Enter Name"
        value={form.strName}
        onChangeText={(strName) => onChange({ strName })}
      />
      <Field
        kind="email"
        label="Email"
        placeholder="Enter Email Address"
        value={form.strUserEmail}
        onChangeText={(strUserEmail) => onChange({ strUserEmail })}
      />
      <PhoneField
        label="Contact No."
        placeholder="Enter Contact Number"
        code={form.strCountryCode}
        onCode={(strCountryCode) => onChange({ strCountryCode })}
        number={form.strUserMobile}
        onNumber={(strUserMobile) => onChange({ strUserMobile })}
      />
      <PdpaConsent ticked={form.blnAgree} onToggle={() => onChange({ blnAgree: !form.blnAgree })} />
    </>
  );
}

export function UsernameStep({ form, onChange, onSubmit }: Props & { onSubmit: () => unknown }) {
  return (
    <>
      <StepHeading title="Enter Your Username" text="Register username to login to your account." />
      <Field
        placeholder="e.g. EliVance123"
        value={form.strUsername}
        onChangeText={(strUsername) => onChange({ strUsername })}
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="username-new"
        onEnter={onSubmit}
      />
      <View style={styles.rules}>
        {usernameRules(form.strUsername).map(({ label, met }) => (
          <View key={label} accessible accessibilityLabel={`${label}: ${met ? 'yes' : 'no'}`} style={styles.rule}>
            <Icon name={met ? 'success' : 'circle'} size={20} colour={met ? rule.met : rule.open} />
            <AppText colour={met ? rule.met : rule.open}>{label}</AppText>
          </View>
        ))}
      </View>
    </>
  );
}

export function NoRecord({ question }: { question?: string }) {
  return (
    <View style={styles.noRecord}>
      <NoDataPicture />
      <PageHead kind="title" centred>
        No Record Found
      </PageHead>
      {question ? (
        <AppText centred colour={colours.inkSoft}>
          {question}
        </AppText>
      ) : null}
    </View>
  );
}

/** Where customer support reaches somebody of whom there is no record. */
export function ContactDetails({ form, onChange }: Props) {
  return (
    <>
      <StepHeading title="Contact Details Required" text="Please enter required details to continue." />
      <Field
        kind="name"
        placeholder="Name (e.g. Ari Denholm)"
        value={form.strName}
        onChangeText={(strName) => onChange({ strName })}
      />
      <Field
        kind="phone"
        placeholder="Contact No. (e.g. +60123456789)"
        value={form.strContact}
        onChangeText={(strContact) => onChange({ strContact })}
      />
    </>
  );
}

const rule = { met: '#16863F', open: '#ACACAC' };

const styles = StyleSheet.create({
  rules: { gap: space.s },
  rule: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  noRecord: { alignItems: 'center', gap: space.s, paddingTop: space.xl },
});
