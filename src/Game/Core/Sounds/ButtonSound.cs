namespace Eightfold;

/// <summary>Plays a button's sound with a delay after the click, to match what the click starts on the screen.</summary>
public sealed class ButtonSound : SceneComponent
{
    public SoundClip? Clip { get; set; }

    public float DelaySeconds { get; set; }

    protected override void OnFirstFrame() => Object.Get<Button>()!.Clicked
        .Add(_ => this.InvokeAfter(DelaySeconds, () => SoundManager.Instance.PlayClip(Clip))).AddTo(this);
}
