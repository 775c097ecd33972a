namespace Eightfold;

/// <summary>A scene that can be entered, with its music.</summary>
public sealed class SceneData
{
    public NameScene NameScene { get; set; }

    public SoundClip? BgmAudio { get; set; }
}
