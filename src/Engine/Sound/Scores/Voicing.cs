namespace Eightfold.Engine.Synthesis;

/// <summary>Lays chords out for several voices, each of which moves as little as it can.</summary>
internal sealed class Voicing(int lowest, int voices)
{
    private const int Range = 19;

    private readonly int[] _last = [.. Enumerable.Range(0, voices).Select(voice => lowest + 3 + voice * 4)];
    private readonly int[] _tried = new int[voices];
    private readonly int[] _best = new int[voices];
    private int _leastEffort;

    public ReadOnlySpan<int> Lay(Chord chord)
    {
        _leastEffort = int.MaxValue;
        Try(chord, 0, 0);
        _best.CopyTo(_last, 0);
        return _last;
    }

    private void Try(Chord chord, int voice, int effort)
    {
        if (effort >= _leastEffort) return;
        if (voice == _tried.Length)
        {
            effort += Missing(chord) * 12;
            if (effort >= _leastEffort) return;
            _leastEffort = effort;
            _tried.CopyTo(_best, 0);
            return;
        }
        var from = voice == 0 ? lowest : _tried[voice - 1] + 2;
        for (var note = from; note <= lowest + Range; note++)
        {
            if (!chord.Has(note)) continue;
            _tried[voice] = note;
            var way = Math.Abs(note - _last[voice]);
            // The middle of the range pulls a little, so that the whole doesn't wander off.
            var home = Math.Abs(note - (lowest + 3 + voice * 4));
            Try(chord, voice + 1, effort + way * 3 + home + (IsHarsh(note, voice) ? 30 : 0));
        }
    }

    /// <summary>A half tone above the octave of a lower voice hurts.</summary>
    private bool IsHarsh(int note, int voice)
    {
        for (var i = 0; i < voice; i++)
            if (note - _tried[i] == 13) return true;
        return false;
    }

    private int Missing(Chord chord)
    {
        var missing = 0;
        foreach (var tone in chord.Tones)
        {
            // The fifth is the one that nobody misses.
            var has = tone == 7;
            foreach (var note in _tried) has |= (note - chord.Root - tone) % 12 == 0;
            if (!has) missing++;
        }
        return missing;
    }
}
