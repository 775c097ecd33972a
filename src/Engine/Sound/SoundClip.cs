namespace Eightfold.Engine;

/// <summary>
/// A sound by name: "ui/click" is sounds/ui/click.sound.json, "title" is music/title.music.json. Its length is known
/// at once, its samples may still be on their way.
/// </summary>
public sealed class SoundClip(string name, float length) : IAsset<SoundClip>
{
    public string Name { get; } = name;

    /// <summary>In seconds; of music, one round.</summary>
    public float Length { get; } = length;

    public bool IsReady => true;

    static SoundClip? IAsset<SoundClip>.Load(AssetStore assets, string name) => null;
}
