namespace Eightfold;

/// <summary>Plays a button's sound with a delay after the click, in time with what the click starts.</summary>
public sealed class UIButtonSoundController : SceneComponent
{
    public SoundClip? BtnAudio { get; set; }

    public float SecondDelay { get; set; }

    protected override void OnFirstFrame() => Object.Get<Button>()!.Clicked
        .Add(_ => this.InvokeAfter(SecondDelay, () => SoundManager.Instance.PlayAudioFile(BtnAudio))).AddTo(this);
}
