/** A field of a form that is empty or holds what can't be, and what the user is told of it. */
export interface WrongField {
  field: string;
  message: string;
}

interface FormOnScreen {
  tell: (title: string, message: string) => Promise<unknown>;
  setState: (state: { wrong?: WrongField }) => void;
}

/** Tells what is wrong with a form, and then marks the field: each time anew, as a new mark comes into view. */
export async function tellWrong(form: FormOnScreen, wrong: WrongField, title = 'Alert'): Promise<void> {
  form.setState({ wrong: undefined });
  await form.tell(title, wrong.message);
  form.setState({ wrong });
}
