using Newtonsoft.Json;

namespace Eightfold.Engine.Synthesis;

/// <summary>One layer of an <see cref="Instrument"/>. Times are in seconds, volumes in decibels, intervals in semitones.</summary>
[JsonObject(MissingMemberHandling = MissingMemberHandling.Error)]
internal sealed class Layer
{
    public Wave Wave { get; init; }

    /// <summary>Amplitudes of the harmonics, from the fundamental up; replaces the waveform.</summary>
    public float[]? Overtones { get; init; }

    public float Volume { get; init; }
    public float Transpose { get; init; }

    /// <summary>−1 is left, 1 right.</summary>
    public float Pan { get; init; }

    /// <summary>Number of unison voices, slightly detuned and spread over the stereo field.</summary>
    public int Unison { get; init; } = 1;

    /// <summary>Detuning between the lowest and the highest unison voice.</summary>
    public float Detune { get; init; }

    public float Width { get; init; }

    public float Attack { get; init; } = 0.002f;
    public float Hold { get; init; }

    /// <summary>Time to fall to <see cref="Sustain"/>; for a string, until it is silent.</summary>
    public float Decay { get; init; } = 0.5f;

    public float Sustain { get; init; }
    public float Release { get; init; } = 0.1f;

    /// <summary>Velocity sensitivity: how much quieter a soft note is; 0 is not at all.</summary>
    public float Touch { get; init; } = 1;

    /// <summary>Initial pitch offset, which slides to 0 within <see cref="BendTime"/>.</summary>
    public float Bend { get; init; }

    public float BendTime { get; init; } = 0.05f;

    /// <summary>Frequency modulation: frequency of the modulator relative to the tone, followed by its depth.</summary>
    public float ModulatorRatio { get; init; } = 1;

    public float Modulation { get; init; }
    public float ModulationDecay { get; init; } = 0.3f;

    /// <summary>Depth after the decay, as a fraction.</summary>
    public float ModulationSustain { get; init; }

    public float Vibrato { get; init; }
    public float VibratoRate { get; init; } = 5;
    public float VibratoDelay { get; init; }

    public FilterKind Filter { get; init; }

    /// <summary>In Hz at C4.</summary>
    public float Cutoff { get; init; } = 20000;

    /// <summary>Key tracking: how much the cutoff follows the pitch; 1 is fully.</summary>
    public float Follow { get; init; }

    /// <summary>Resonance of the filter, 0 to 1.</summary>
    public float Resonance { get; init; }

    /// <summary>Initial offset of the cutoff in octaves, which returns to 0 within <see cref="SweepTime"/>.</summary>
    public float Sweep { get; init; }

    public float SweepTime { get; init; } = 0.3f;

    /// <summary>Saturation (soft distortion), from 0.</summary>
    public float Drive { get; init; }

    /// <summary>Seconds that a note of this length is heard.</summary>
    public float Duration(float length) => Sustain > 0 || Wave == Wave.String ? Attack + length + Release : Attack + Hold + Decay;
}

internal enum FilterKind { None, Low, High, Band }
