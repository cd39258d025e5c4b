/** The colours of the statuses of bills and payments, in the lists and on the band of their details. */

const green = '#58BA63';
const orange = '#F7870F';
const red = '#E84C4F';
const black = '#000000';

const colourBy =
  (colours: Record<string, string>, others: string) =>
  (status?: string): string =>
    colours[status ?? ''] ?? others;

const bills = { Unpaid: '#E8BE00', Paid: green, 'Under Review': orange };

export const billColour = colourBy({ ...bills, Overdue: '#FF5558' }, black);
export const billBand = colourBy({ ...bills, Overdue: red }, black);
export const paymentColour = colourBy({ Paid: green, Pending: orange, 'Under Review': orange }, red);
export const paymentBand = colourBy(
  { Paid: green, 'Under Review': orange, Overdue: red, Cancelled: red, Failed: red, Rejected: red },
  black,
);
