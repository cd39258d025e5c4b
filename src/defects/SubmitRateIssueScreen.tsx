import { StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import { now } from '@/core/helpers/dates';
import { trimText } from '@/core/helpers/text';
import { AppText, Button, Card, colours, Field, Icon, Page, Touchable } from '@/kit';
import { serverId, type IssueRecord } from '@/core/records';
import { awaitsRating } from './awaitsRating';
import { Screen, type ScreenState } from '@/core/Screen';
import { checkBandwidth } from '@/core/server/connectivity';
import { noteChange } from './noteChange';
import { presentIssue } from './presentIssue';
import { getLanguage } from '@/core/getLanguage';

interface Params {
  data: IssueRecord;
}

interface Answer {
  /** 1 to 5; nothing before a star was tapped. */
  stars?: number;
  remarks: string;
}

interface State extends ScreenState {
  answers: Answer[];
  /** Submit was pressed: what is missing is marked. */
  isChecked?: boolean;
}

const questions = [
  'How do you rate our Customer Service performance in terms of professionalism and courtesy?',
  'How do you rate our LUMO apps in terms of user-friendly and easy to use?',
  'How do you rate our contractor’s rectification performance in terms of workmanship and quality?',
];

/** Few stars ask for a reason. */
const isLow = ({ stars }: Answer): boolean => !!stars && stars <= 2;
const lacksReason = (answer: Answer): boolean => isLow(answer) && !trimText(answer.remarks);

/** The owner's stars for how a defect was put right. */
export class SubmitRateIssueScreen extends Screen<Params, State> {
  protected pageName = 'Rate Issue';
  static sameFor = ({ data }: Partial<Params>) => data && serverId(data);
  state: State = { answers: questions.map(() => ({ remarks: '' })) };

  protected onFocus(): void {
    void checkBandwidth(this);
  }

  mayLeave = () => this.askYesNo({ message: 'Confirm to cancel rate issue?' });

  private answer(index: number, change: Partial<Answer>): void {
    this.setState(({ answers }) => ({
      answers: answers.map((answer, place) => (place === index ? { ...answer, ...change } : answer)),
    }));
  }

  private submit = () =>
    this.oneAtATime(async () => {
      const { answers } = this.state;
      const missing = answers.flatMap((answer, index) => (lacksReason(answer) ? [`question number ${index + 1}`] : []));
      if (missing.length) {
        this.setState({ isChecked: false });
        await this.tell('Remark empty', `Please fill remark for ${missing.join(' & ')}`);
        return this.setState({ isChecked: true });
      }
      await this.requestSubmitRating();
    });

  private async requestSubmitRating(): Promise<void> {
    const data: Partial<IssueRecord> = this.params.data ?? {};
    const issue = { id: serverId(data), plan_id: data.plan_id };
    const { answers } = this.state;
    const outcome = await this.call({
      path: Global.RATEISSUE,
      fields: {
        issue_id: data.id,
        ...Object.fromEntries(answers.map(({ stars = '' }, index) => [`question${index + 1}`, stars])),
        ...Object.fromEntries(answers.map(({ remarks }, index) => [`remark_q${index + 1}`, remarks])),
      },
      os: false,
      information: false,
      report: 'fields',
      rules: { versions: 'always', refusal: 'alert and log' },
      overlay: 'show',
    });
    if (outcome.ok) {
      noteChange(issue, { rating: { ...data.rating, question_submitted_date: now('YYYY-MM-DD') } });
      await this.tell('Success', 'You have successfully submitted your rating. Thank you for the feedback.', getLanguage('OK'));
    } else {
      if (outcome.why !== 'refused') return;
      const present = await this.answerSoon(presentIssue(issue));
      if (!present || (present !== 'gone' && awaitsRating(present))) return;
    }
    this.open('RateIssueListScreen', { refreshing: true });
  }

  render() {
    const { answers, isChecked, bln_Loading } = this.state;
    return (
      <Page
        title="Rate Issue"
        left="close"
        onLeft={this.back}
        loading={bln_Loading}
        scroll
        footerYields
        footer={<Button title="Submit" onPress={this.submit} />}
      >
        <AppText colour={colours.inkSoft}>
          Please complete all the fields below and select “Submit” button to submit rating.
        </AppText>
        {questions.map((question, index) => {
          const answer = answers[index] ?? { remarks: '' };
          return (
            <Card key={question}>
              <AppText>
                <AppText bold>{`${index + 1}. `}</AppText>
                {question}
              </AppText>
              <Stars chosen={answer.stars} onChoose={(stars) => this.answer(index, { stars })} />
              {isLow(answer) ? (
                <Field
                  label="Remarks *"
                  multiline
                  placeholder="Fill in your remark(s) in English or Bahasa Malaysia."
                  error={isChecked && lacksReason(answer) ? 'Please write a remark.' : undefined}
                  value={answer.remarks}
                  onChangeText={(remarks) => this.answer(index, { remarks })}
                />
              ) : null}
            </Card>
          );
        })}
      </Page>
    );
  }
}

function Stars({ chosen = 0, onChoose }: { chosen?: number; onChoose: (stars: number) => void }) {
  return (
    <View style={styles.stars} accessibilityRole="radiogroup">
      {[1, 2, 3, 4, 5].map((star) => (
        <Touchable
          key={star}
          accessibilityRole="radio"
          aria-checked={star === chosen}
          label={star === 1 ? '1 star' : `${star} stars`}
          onPress={() => onChoose(star)}
          style={styles.star}
        >
          <Icon
            name="star"
            size={32}
            colour={star <= chosen ? '#F5A623' : '#C9D3DA'}
            fill={star <= chosen ? '#F5A623' : 'none'}
          />
        </Touchable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  stars: { flexDirection: 'row', justifyContent: 'center' },
  star: { alignItems: 'center', justifyContent: 'center' },
});
