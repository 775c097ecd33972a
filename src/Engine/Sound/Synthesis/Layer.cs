using Newtonsoft.Json;

namespace Eightfold.Engine.Synthesis;

/// <summary>One voice of an <see cref="Instrument"/>. Times are seconds, volumes decibels, intervals half tones.</summary>
[JsonObject(MissingMemberHandling = MissingMemberHandling.Error)]
internal sealed class Layer
{
    public Wave Wave { get; init; }

    /// <summary>Strengths of the overtones, from the ground tone up; in place of the wave.</summary>
    public float[]? Overtones { get; init; }

    public float Volume { get; init; }
    public float Transpose { get; init; }

    /// <summary>−1 is left, 1 right.</summary>
    public float Pan { get; init; }

    /// <summary>How many play as one, slightly out of tune and spread from left to right.</summary>
    public int Unison { get; init; } = 1;

    /// <summary>Between the lowest and the highest of them.</summary>
    public float Detune { get; init; }

    public float Width { get; init; }

    public float Attack { get; init; } = 0.002f;
    public float Hold { get; init; }

    /// <summary>Until it has fallen to <see cref="Sustain"/>; of a string, until it is still.</summary>
    public float Decay { get; init; } = 0.5f;

    public float Sustain { get; init; }
    public float Release { get; init; } = 0.1f;

    /// <summary>How much less a soft note is heard; 0 is none.</summary>
    public float Touch { get; init; } = 1;

    /// <summary>The tone starts that far off and slides to its place.</summary>
    public float Bend { get; init; }

    public float BendTime { get; init; } = 0.05f;

    /// <summary>A second tone that shakes the first one's phase: so many times its frequency, so strongly.</summary>
    public float ModulatorRatio { get; init; } = 1;

    public float Modulation { get; init; }
    public float ModulationDecay { get; init; } = 0.3f;

    /// <summary>What is left of it then, as a share.</summary>
    public float ModulationSustain { get; init; }

    public float Vibrato { get; init; }
    public float VibratoRate { get; init; } = 5;
    public float VibratoDelay { get; init; }

    public FilterKind Filter { get; init; }

    /// <summary>In Hz at C4.</summary>
    public float Cutoff { get; init; } = 20000;

    /// <summary>How much the cutoff goes up and down with the note: 1 is as much as the note.</summary>
    public float Follow { get; init; }

    /// <summary>0 to 1, from flat to ringing.</summary>
    public float Resonance { get; init; }

    /// <summary>Octaves that the filter is off at first; it comes home within <see cref="SweepTime"/>.</summary>
    public float Sweep { get; init; }

    public float SweepTime { get; init; } = 0.3f;

    /// <summary>Warmth by overload, from 0.</summary>
    public float Drive { get; init; }

    /// <summary>Seconds that a note of this length is heard.</summary>
    public float Heard(float length) => Sustain > 0 || Wave == Wave.String ? Attack + length + Release : Attack + Hold + Decay;
}

internal enum FilterKind { None, Low, High, Band }
