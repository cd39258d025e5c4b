import { Global } from '@/core/Global';
import { EmptyState, Page } from '@/kit';
import { clickMenu } from '@/core/navigation/sideMenu';
import { Screen } from '@/core/Screen';
import { noInternet } from '@/core/server/failures';

/** The first page of the drawer's own stack for messages. It has none of its own: they are in the inbox. */
export class NotificationScreen extends Screen {
  protected onMount(): void {
    if (!Global.INTERNET) noInternet(this);
  }

  render() {
    return (
      <Page
        title="Inbox"
        left="back"
        onLeft={() => this.open('HomeScreen')}
        right={{ icon: 'menu', label: 'Menu', onPress: clickMenu }}
      >
        <EmptyState text={'There is no inbox\nat this moment.'} />
      </Page>
    );
  }
}
