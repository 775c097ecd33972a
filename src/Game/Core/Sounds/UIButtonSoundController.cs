namespace Eightfold;

/// <summary>A button whose sound comes a moment after the click, as with what it sets in motion.</summary>
public sealed class UIButtonSoundController : SceneComponent
{
    public SoundClip? BtnAudio { get; set; }

    public float SecondDelay { get; set; }

    protected override void OnFirstFrame() => Object.Get<Button>()!.Clicked
        .Add(_ => this.StartDelayMethod(SecondDelay, () => SoundManager.Instance.PlayAudioFile(BtnAudio))).AddTo(this);
}
