namespace Eightfold;

/// <summary>
/// Slider and toggle for the volume of the music or the sound effects. A volume of 0 switches the toggle off, and a
/// higher one switches it on. Switching the toggle off keeps the volume.
/// </summary>
public sealed class VolumeControl : SceneComponent
{
    public bool IsMusic { get; set; }

    [FromTemplate] private Slider Volume { get; set; } = null!;

    /// <summary>Toggle that mutes or unmutes.</summary>
    [FromTemplate] private Toggle SoundToggle { get; set; } = null!;

    private static PlayerLocalData LocalData => PlayerLocalData.Instance;

    protected override void OnCreated()
    {
        var (volume, isEnabled) = IsMusic ? (LocalData.MusicVolume, LocalData.IsMusicOn) : (LocalData.SoundEffectsVolume, LocalData.AreSoundEffectsOn);
        Volume.SetSilently(volume.Value);
        SoundToggle.SetSilently(isEnabled.Value);
        Volume.Changed.Add(value =>
        {
            volume.Value = value;
            SoundToggle.On = value > 0;
        });
        SoundToggle.Changed.Add(isOn => isEnabled.Value = isOn);
    }

    /// <summary>Saves the settings when the control is hidden, instead of at every step of the slider.</summary>
    protected override void OnDeactivated() => LocalData.Save();
}
