/*
 * Mixes the notes of a performance into interleaved stereo. For each block, Render starts the
 * notes that fall into it, then Mix renders the voices part by part, applies fades, ducking and
 * pan, and adds echo and reverb; a high-pass filter and the overall gain come last. Voices move
 * from _idle to _playing and back. All state continues between calls, and at a loop point only the
 * position is reset, so ringing notes and echoes carry on into the next pass.
 */
namespace Eightfold.Engine.Synthesis;

/// <summary>Renders the samples of a <see cref="Performance"/> block by block. The result is the same each time.</summary>
internal sealed class Performer
{
    private const int Block = LayerVoice.Block;

    /// <summary>Change per block of a part's presence (0 to 1) while the part fades in or out. A full fade takes one second.</summary>
    private const float PresenceStep = (float)Block / Mixer.SampleRate;

    private readonly Performance _performance;
    private readonly bool _loops;
    private readonly WaveTable[][] _tables;
    private readonly List<LayerVoice>[] _playing;
    private readonly Stack<LayerVoice> _idle = [];
    private readonly Reverb _reverb;
    private readonly Echo _echo;
    private readonly float[] _left = new float[Block], _right = new float[Block];
    private readonly float[] _partLeft = new float[Block], _partRight = new float[Block];
    private readonly float[] _presence;
    private readonly float[] _toReverb = new float[Block], _toEcho = new float[Block];
    private StateVariableFilter _lowLeft, _lowRight;
    private int _now, _next;
    private uint _started;
    private float _duck;

    public Performer(Performance performance, bool loops)
    {
        (_performance, _loops) = (performance, loops);
        // Prepared here for each part and layer, so that starting a note only needs a lookup by
        // the same indices.
        _tables = [.. performance.Parts.Select(part => part.Instrument.Layers.Select(TableOf).ToArray())];
        _playing = [.. performance.Parts.Select(_ => new List<LayerVoice>())];
        // Parts that need some intensity start silent and fade in; the others are at full level
        // from the first block.
        _presence = [.. performance.Parts.Select(part => part.Joins > 0 ? 0f : 1)];
        _reverb = new Reverb(performance.Room);
        _echo = new Echo(performance.Room);
        // Removes inaudible low frequencies, which would only strain the loudspeakers.
        _lowLeft.Tune(28, 0.3f);
        _lowRight.Tune(28, 0.3f);
    }

    /// <summary>Intensity of adaptive music, 0 to 1, which determines the parts that play. May be set from another thread.</summary>
    public float Intensity { get; set; } = 1;

    /// <summary>Writes the next samples, left and right interleaved. The length must be a whole number of blocks.</summary>
    public void Render(Span<float> stereo)
    {
        for (; !stereo.IsEmpty; stereo = stereo[(Block * 2)..])
        {
            StartNotes();
            Mix();
            for (var i = 0; i < Block; i++)
            {
                stereo[i * 2] = _lowLeft.Run(_left[i], FilterKind.High) * _performance.Gain;
                stereo[i * 2 + 1] = _lowRight.Run(_right[i], FilterKind.High) * _performance.Gain;
            }
            _now += Block;
            if (!_loops || _now < _performance.Length) continue;
            // Subtracting keeps the overshoot, so the loop doesn't drift: with blocks of 32 and a
            // length of 100, the position goes from 128 to 28.
            _now -= _performance.Length;
            _next = 0;
        }
    }

    private void StartNotes()
    {
        // Relies on the notes being sorted by start. A note begins with the block that contains
        // its start, thus less than one block early.
        for (; _next < _performance.Notes.Length && _performance.Notes[_next].Start < _now + Block; _next++)
        {
            var note = _performance.Notes[_next];
            var part = _performance.Parts[note.Part];
            for (var layer = 0; layer < part.Instrument.Layers.Length; layer++)
            {
                if (!_idle.TryPop(out var voice)) voice = new LayerVoice();
                var gain = Decibels.ToGain(part.Instrument.Volume);
                // The running number serves as the seed, so repeated notes differ in their noise,
                // yet a new performer reproduces them exactly.
                voice.Start(part.Instrument.Layers[layer], _tables[note.Part][layer], note.Pitch, note.Length, note.Strength, gain, ++_started);
                _playing[note.Part].Add(voice);
            }
            // The strongest recent leading note determines the ducking. Presence scales it, so
            // that a faded-out part doesn't push others back.
            if (part.Leads) _duck = Math.Max(_duck, note.Strength * _presence[note.Part]);
        }
    }

    private void Mix()
    {
        Array.Clear(_left);
        Array.Clear(_right);
        Array.Clear(_toReverb);
        Array.Clear(_toEcho);
        for (var i = 0; i < _playing.Length; i++)
        {
            var part = _performance.Parts[i];
            // Parts keep playing at presence 0, so one that fades in is already in time with the
            // rest, even in the middle of a note.
            _presence[i] = Math.Clamp(_presence[i] + (Intensity >= part.Joins ? PresenceStep : -PresenceStep), 0, 1);
            if (_playing[i].Count > 0) MixPart(part, _playing[i], _presence[i]);
        }
        _echo.Render(_toEcho, _left, _right);
        _reverb.Render(_toReverb, _left, _right);
        // Recovers gradually: about 231 blocks halve the ducking.
        _duck *= 0.997f;
    }

    private void MixPart(Part part, List<LayerVoice> playing, float presence)
    {
        Array.Clear(_partLeft);
        Array.Clear(_partRight);
        // Runs backwards because removing a voice shifts those after it, which have been handled
        // already.
        for (var i = playing.Count - 1; i >= 0; i--)
        {
            var voice = playing[i];
            voice.Render(_partLeft, _partRight);
            if (!voice.IsDone) continue;
            _idle.Push(voice);
            playing.RemoveAt(i);
        }
        // With Ducks at 0.5 and a current ducking of 0.8, the part drops to 60%.
        var gain = part.Gain * presence * (1 - part.Ducks * _duck);
        var toLeft = gain * MathF.Min(1, 1 - part.Pan);
        var toRight = gain * MathF.Min(1, 1 + part.Pan);
        for (var i = 0; i < Block; i++)
        {
            var left = _partLeft[i] * toLeft;
            var right = _partRight[i] * toRight;
            _left[i] += left;
            _right[i] += right;
            // The sends are taken after gain and pan, so a fading or ducked part also feeds less
            // into the reverb and echo.
            _toReverb[i] += (left + right) * part.Reverb;
            _toEcho[i] += (left + right) * part.Echo;
        }
    }

    /// <summary>
    /// Harmonics count from 1, and those beyond the end of the array are silent.
    /// </summary>
    private static WaveTable TableOf(Layer layer) =>
        layer.Overtones is { } strengths
            ? new WaveTable(n => n <= strengths.Length ? strengths[n - 1] : 0)
            : WaveTable.Of(layer.Wave);
}
