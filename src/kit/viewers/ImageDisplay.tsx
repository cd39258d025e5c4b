import { StyleSheet } from 'react-native';
import { PlaceholderPicture } from '@/images/Placeholders';
import { getLanguage } from '@/core/getLanguage';
import { ZoomPicture } from '../ZoomPicture';
import { Screen } from '@/core/Screen';
import { ViewerFrame } from './ViewerFrame';

interface Params {
  /** A web address or a local file. */
  link: string;
}

/** One picture on the whole screen. */
export class ImageDisplay extends Screen<Params> {
  protected pageName = 'Image';

  private tellFailure = async () => {
    if (this.gone) return;
    await this.tell(getLanguage('ALERT'), getLanguage('FAIL_LOAD_IMAGE'), getLanguage('OK'));
    this.back();
  };

  render() {
    const { link } = this.params;
    return (
      <ViewerFrame ground="#000000" onClose={this.back}>
        {link ? <ZoomPicture source={link} onError={this.tellFailure} /> : <PlaceholderPicture style={styles.fill} />}
      </ViewerFrame>
    );
  }
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
