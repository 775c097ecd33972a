/*
 * Builds a row for each sound and music clip that the assets contain, and passes volume and slow
 * motion on to the world's sound system. FindClips turns file names into clips, and OnCreated
 * creates a button or toggle for each and labels it through Write. The sound settings belong to
 * the world and not to this page, so OnTeardown sets them back.
 */
namespace Eightfold;

/// <summary>Gallery page with a button for each sound effect, a toggle for each music track, and volume sliders.</summary>
public sealed class SoundBoard : SceneComponent
{
    [FromTemplate] private SceneObject Sounds { get; set; } = null!;
    [FromTemplate] private SceneObject Music { get; set; } = null!;
    [FromTemplate] private Template SoundButton { get; set; } = null!;
    [FromTemplate] private Template MusicRow { get; set; } = null!;

    /// <summary>Called by the slider, with the volume in decibels.</summary>
    public void SetEffectsVolume(float volume) => World.Sound.SetVolume(SoundGroup.Effects, volume);

    /// <inheritdoc cref="SetEffectsVolume"/>
    public void SetMusicVolume(float volume) => World.Sound.SetVolume(SoundGroup.Music, volume);

    public void SetSlowMotion(bool isSlow) => World.Sound.IsSlowMotion = isSlow;

    protected override void OnCreated()
    {
        foreach (var clip in FindClips("sounds", ".sound.json"))
        {
            var button = SoundButton.Create(Sounds.Transform);
            button.Name = clip.Name;
            // The clip becomes the button's own sound, so no click handler is added to play it.
            button.Get<Button>()!.Sound = clip;
            Write(button, clip, $"{clip.Length:0.0} s");
        }
        foreach (var clip in FindClips("music", ".music.json"))
        {
            var row = MusicRow.Create(Music.Transform);
            row.Name = clip.Name;
            // Switching the toggle off passes null in place of a clip.
            row.Get<Toggle>()!.Changed.Add(on => World.Sound.Music.Play(on ? clip : null));
            Write(row, clip, $"{TimeSpan.FromSeconds(clip.Length):m\\:ss}, then again");
        }
    }

    protected override void OnTeardown()
    {
        World.Sound.Music.Stop();
        // Volumes are in decibels, so 0 means unchanged loudness and not silence.
        SetEffectsVolume(0);
        SetMusicVolume(0);
        SetSlowMotion(false);
    }

    /// <summary>
    /// Cuts the folder, the separator after it and the extension off each path to get the asset's
    /// name: "sounds/ui/click.sound.json" becomes "ui/click". Files that yield no clip are skipped.
    /// </summary>
    private static IEnumerable<SoundClip> FindClips(string folder, string fileExtension) =>
        from file in World.Assets.FindFiles(folder, fileExtension)
        let clip = World.Assets.Get<SoundClip>(file[(folder.Length + 1)..^fileExtension.Length])
        where clip is not null
        select clip;

    private static void Write(SceneObject line, SoundClip clip, string length)
    {
        line.Child("title")!.Get<Text>()!.Content = clip.Name;
        line.Child("text")!.Get<Text>()!.Content = length;
    }
}
