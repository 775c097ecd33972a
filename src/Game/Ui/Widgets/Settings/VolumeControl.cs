using R3;

namespace Eightfold;

/// <summary>How loud the music is, or all else. A volume of 0 is off, and a louder one is on again; what is switched off keeps its volume.</summary>
public sealed class VolumeControl : SceneComponent
{
    public bool IsMusic { get; set; }

    [FromTemplate] private Slider Volume { get; set; } = null!;

    [FromTemplate] private Toggle Heard { get; set; } = null!;

    private static PlayerLocalData Local => PlayerLocalData.Instance;

    protected override void OnCreated()
    {
        var (volume, isHeard) = IsMusic ? (Local.VolumeBGM, Local.IsEnableBGM) : (Local.VolumeSFX, Local.IsEnableSFX);
        Volume.SetSilently(volume.Value);
        Heard.SetSilently(isHeard.Value);
        Volume.Changed.Add(value =>
        {
            volume.Value = value;
            Heard.On = value > 0;
        });
        Heard.Changed.Add(isOn => isHeard.Value = isOn);
    }

    /// <summary>Once, not with each step of the slider.</summary>
    protected override void OnDeactivated() => Local.Save();
}
