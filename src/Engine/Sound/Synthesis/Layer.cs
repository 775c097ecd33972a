using Newtonsoft.Json;

namespace Eightfold.Engine.Synthesis;

/// <summary>One layer of an <see cref="Instrument"/>. Times are in seconds, volumes in decibels, intervals in semitones.</summary>
[JsonObject(MissingMemberHandling = MissingMemberHandling.Error)]
internal sealed class Layer
{
    public Wave Wave { get; init; }

    /// <summary>Amplitudes of the harmonics, from the fundamental up. They replace the waveform.</summary>
    public float[]? Overtones { get; init; }

    public float Volume { get; init; }
    public float Transpose { get; init; }

    /// <summary>−1 is left, 1 right.</summary>
    public float Pan { get; init; }

    /// <summary>Number of unison voices, slightly detuned and spread over the stereo field.</summary>
    public int Unison { get; init; } = 1;

    /// <summary>Detuning between the lowest and the highest unison voice.</summary>
    public float Detune { get; init; }

    /// <summary>Stereo width of noise or of the unison voices, from 0 (mono) to 1.</summary>
    public float Width { get; init; }

    public float Attack { get; init; } = 0.002f;
    public float Hold { get; init; }

    /// <summary>Time until the volume has fallen to <see cref="Sustain"/>; for a string, until it's silent.</summary>
    public float Decay { get; init; } = 0.5f;

    public float Sustain { get; init; }
    public float Release { get; init; } = 0.1f;

    /// <summary>Velocity sensitivity: how much quieter soft notes are; 0 disables it.</summary>
    [JsonProperty("touch")]
    public float VelocitySensitivity { get; init; } = 1;

    /// <summary>Initial pitch offset, which returns to 0 within <see cref="BendTime"/>.</summary>
    public float Bend { get; init; }

    public float BendTime { get; init; } = 0.05f;

    /// <summary>Frequency modulation: frequency of the modulator, relative to that of the note.</summary>
    public float ModulatorRatio { get; init; } = 1;

    /// <summary>Depth of the frequency modulation; 0 for none.</summary>
    public float Modulation { get; init; }
    public float ModulationDecay { get; init; } = 0.3f;

    /// <summary>Modulation depth after the decay, as a fraction of <see cref="Modulation"/>.</summary>
    public float ModulationSustain { get; init; }

    /// <summary>Depth of the vibrato in semitones; 0 for none.</summary>
    public float Vibrato { get; init; }

    /// <summary>Frequency of the vibrato in Hz.</summary>
    public float VibratoRate { get; init; } = 5;
    public float VibratoDelay { get; init; }

    public FilterKind Filter { get; init; }

    /// <summary>Cutoff frequency of the filter in Hz, for the note C4.</summary>
    public float Cutoff { get; init; } = 20000;

    /// <summary>Key tracking: how much the cutoff follows the pitch; 1 follows it fully.</summary>
    [JsonProperty("follow")]
    public float KeyTracking { get; init; }

    /// <summary>Resonance of the filter, 0 to 1.</summary>
    public float Resonance { get; init; }

    /// <summary>Initial offset of the cutoff in octaves. It returns to 0 within <see cref="SweepTime"/>.</summary>
    public float Sweep { get; init; }

    public float SweepTime { get; init; } = 0.3f;

    /// <summary>Strength of the saturation (soft distortion); 0 for none.</summary>
    public float Drive { get; init; }

    /// <summary>
    /// Returns the total duration of a note in seconds, including its release. <paramref name="length"/> is the time
    /// until it's released.
    /// </summary>
    public float GetDuration(float length) => Sustain > 0 || Wave == Wave.String ? Attack + length + Release : Attack + Hold + Decay;
}

internal enum FilterKind { None, Low, High, Band }
