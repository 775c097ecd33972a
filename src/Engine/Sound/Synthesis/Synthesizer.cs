/*
 * Turns a sorted list of notes into stereo sound, one block at a time. For each block, the notes
 * that are due start one voice per layer, then the voices are mixed part by part, echo and reverb
 * are added, and a high-pass filter and the overall gain produce the output. Voices, effects,
 * fades and ducking keep their state between blocks, so consecutive calls continue the same sound.
 * Finished voices go to a pool that all parts share.
 */
namespace Eightfold.Engine.Synthesis;

/// <summary>Renders the samples of a <see cref="NoteSequence"/> block by block. The result is the same each time.</summary>
internal sealed class Synthesizer
{
    private const int BlockFrames = LayerVoice.BlockFrames;

    /// <summary>Change per block of a part's presence (0 to 1) while the part fades in or out. A full fade takes one second.</summary>
    private const float PresenceStep = (float)BlockFrames / Mixer.SampleRate;

    private readonly NoteSequence _sequence;
    private readonly bool _loops;
    private readonly WaveTable[][] _tables;
    private readonly List<LayerVoice>[] _playingVoices;
    private readonly Stack<LayerVoice> _idleVoices = [];
    private readonly Reverb _reverb;
    private readonly Echo _echo;
    private readonly float[] _left = new float[BlockFrames], _right = new float[BlockFrames];
    private readonly float[] _partLeft = new float[BlockFrames], _partRight = new float[BlockFrames];
    private readonly float[] _presence;
    private readonly float[] _toReverb = new float[BlockFrames], _toEcho = new float[BlockFrames];
    /// <summary>
    /// One filter per channel, as each holds the state of its own signal. These are mutable
    /// structs: if the fields were readonly, Run would change a copy and the state would be lost.
    /// </summary>
    private StateVariableFilter _rumbleFilterLeft, _rumbleFilterRight;
    private int _frame, _nextNoteIndex;
    private uint _startedVoiceCount;
    private float _ducking;

    public Synthesizer(NoteSequence sequence, bool loops)
    {
        (_sequence, _loops) = (sequence, loops);
        _tables = [.. sequence.Parts.Select(part => part.Instrument.Layers.Select(GetWaveTable).ToArray())];
        _playingVoices = [.. sequence.Parts.Select(_ => new List<LayerVoice>())];
        // Parts that need some intensity start silent and fade in; the others are at full level
        // from the first block.
        _presence = [.. sequence.Parts.Select(part => part.MinIntensity > 0 ? 0f : 1)];
        _reverb = new Reverb(sequence.Room);
        _echo = new Echo(sequence.Room);
        // Removes inaudible low frequencies, which would only strain the loudspeakers.
        _rumbleFilterLeft.Tune(28, 0.3f);
        _rumbleFilterRight.Tune(28, 0.3f);
    }

    /// <summary>Intensity of adaptive music, 0 to 1, which determines the parts that play. May be set from another thread.</summary>
    public float Intensity { get; set; } = 1;

    /// <summary>Writes the next samples, left and right interleaved. The length must be a whole number of blocks.</summary>
    public void Render(Span<float> stereo)
    {
        for (; !stereo.IsEmpty; stereo = stereo[(BlockFrames * 2)..])
        {
            StartNotes();
            Mix();
            for (var i = 0; i < BlockFrames; i++)
            {
                stereo[i * 2] = _rumbleFilterLeft.Run(_left[i], FilterKind.High) * _sequence.Gain;
                stereo[i * 2 + 1] = _rumbleFilterRight.Run(_right[i], FilterKind.High) * _sequence.Gain;
            }
            _frame += BlockFrames;
            if (!_loops || _frame < _sequence.LengthFrames) continue;
            // Playing voices and effects aren't reset, so their tails ring on into the next round.
            // Subtracting the length, rather than setting 0, keeps any frames beyond the end.
            _frame -= _sequence.LengthFrames;
            _nextNoteIndex = 0;
        }
    }

    private void StartNotes()
    {
        // Relies on notes sorted by start, as it stops at the first one that is due later. Voices
        // get no offset within the block, so a note due at 1.5 blocks starts at block 1.
        for (; _nextNoteIndex < _sequence.Notes.Length && _sequence.Notes[_nextNoteIndex].StartFrame < _frame + BlockFrames; _nextNoteIndex++)
        {
            var note = _sequence.Notes[_nextNoteIndex];
            var part = _sequence.Parts[note.PartIndex];
            for (var layer = 0; layer < part.Instrument.Layers.Length; layer++)
            {
                if (!_idleVoices.TryPop(out var voice)) voice = new LayerVoice();
                var gain = Decibels.ToGain(part.Instrument.Volume);
                voice.Start(part.Instrument.Layers[layer], _tables[note.PartIndex][layer], note.Pitch, note.HeldSeconds, note.Velocity, gain,
                    ++_startedVoiceCount);
                _playingVoices[note.PartIndex].Add(voice);
            }
            // The maximum keeps a soft note from cutting short the ducking of a loud one. A
            // leading part that is faded out has presence 0 and ducks nothing.
            if (part.IsLeading) _ducking = Math.Max(_ducking, note.Velocity * _presence[note.PartIndex]);
        }
    }

    private void Mix()
    {
        Array.Clear(_left);
        Array.Clear(_right);
        Array.Clear(_toReverb);
        Array.Clear(_toEcho);
        for (var i = 0; i < _playingVoices.Length; i++)
        {
            var part = _sequence.Parts[i];
            _presence[i] = Math.Clamp(_presence[i] + (Intensity >= part.MinIntensity ? PresenceStep : -PresenceStep), 0, 1);
            // Voices of a part with presence 0 are still rendered, so that they advance and end on
            // time and the part fades in at the right place.
            if (_playingVoices[i].Count > 0) MixPart(part, _playingVoices[i], _presence[i]);
        }
        // The effects run after the loop, because every part adds to their inputs.
        _echo.Render(_toEcho, _left, _right);
        _reverb.Render(_toReverb, _left, _right);
        // Ducking halves in about 231 blocks.
        _ducking *= 0.997f;
    }

    private void MixPart(Part part, List<LayerVoice> playing, float presence)
    {
        Array.Clear(_partLeft);
        Array.Clear(_partRight);
        // Runs backwards so that removing a voice doesn't skip another. A voice is rendered before
        // the check, so its last block is still heard.
        for (var i = playing.Count - 1; i >= 0; i--)
        {
            var voice = playing[i];
            voice.Render(_partLeft, _partRight);
            if (!voice.IsDone) continue;
            _idleVoices.Push(voice);
            playing.RemoveAt(i);
        }
        // With a part's Ducking at 0.5 and a current level of 0.8, the gain drops to 0.6 of its
        // value.
        var gain = part.Gain * presence * (1 - part.Ducking * _ducking);
        // Panning only lowers the opposite side: 0 leaves both at full gain, 0.5 halves the left.
        var toLeft = gain * MathF.Min(1, 1 - part.Pan);
        var toRight = gain * MathF.Min(1, 1 + part.Pan);
        for (var i = 0; i < BlockFrames; i++)
        {
            var left = _partLeft[i] * toLeft;
            var right = _partRight[i] * toRight;
            _left[i] += left;
            _right[i] += right;
            // The sends follow the fade, ducking and pan, but what is already in the effects rings
            // out.
            _toReverb[i] += (left + right) * part.Reverb;
            _toEcho[i] += (left + right) * part.Echo;
        }
    }

    /// <summary>
    /// Custom overtones get a table of their own, in which harmonics past the end of the array are
    /// 0; plain waves share a cached table.
    /// </summary>
    private static WaveTable GetWaveTable(Layer layer) =>
        layer.Overtones is { } strengths
            ? new WaveTable(n => n <= strengths.Length ? strengths[n - 1] : 0)
            : WaveTable.Of(layer.Wave);
}
