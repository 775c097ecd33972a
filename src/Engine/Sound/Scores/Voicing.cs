namespace Eightfold.Engine.Synthesis;

/// <summary>Voice leading: distributes chords over several voices so that each voice moves as little as possible.</summary>
internal sealed class Voicing(int lowest, int voices)
{
    private const int Range = 19;

    private readonly int[] _last = [.. Enumerable.Range(0, voices).Select(voice => lowest + 3 + voice * 4)];
    private readonly int[] _candidate = new int[voices];
    private readonly int[] _best = new int[voices];
    private int _minCost;

    public ReadOnlySpan<int> Arrange(Chord chord)
    {
        _minCost = int.MaxValue;
        Try(chord, 0, 0);
        _best.CopyTo(_last, 0);
        return _last;
    }

    private void Try(Chord chord, int voice, int cost)
    {
        if (cost >= _minCost) return;
        if (voice == _candidate.Length)
        {
            cost += Missing(chord) * 12;
            if (cost >= _minCost) return;
            _minCost = cost;
            _candidate.CopyTo(_best, 0);
            return;
        }
        var from = voice == 0 ? lowest : _candidate[voice - 1] + 2;
        for (var note = from; note <= lowest + Range; note++)
        {
            if (!chord.Has(note)) continue;
            _candidate[voice] = note;
            var movement = Math.Abs(note - _last[voice]);
            // A slight preference for the middle of the range prevents a gradual drift.
            var drift = Math.Abs(note - (lowest + 3 + voice * 4));
            Try(chord, voice + 1, cost + movement * 3 + drift + (IsHarsh(note, voice) ? 30 : 0));
        }
    }

    /// <summary>Whether a note forms a minor ninth with a lower voice, which is harshly dissonant.</summary>
    private bool IsHarsh(int note, int voice)
    {
        for (var i = 0; i < voice; i++)
            if (note - _candidate[i] == 13) return true;
        return false;
    }

    private int Missing(Chord chord)
    {
        var missing = 0;
        foreach (var tone in chord.Tones)
        {
            // A missing fifth doesn't count.
            var has = tone == 7;
            foreach (var note in _candidate) has |= (note - chord.Root - tone) % 12 == 0;
            if (!has) missing++;
        }
        return missing;
    }
}
