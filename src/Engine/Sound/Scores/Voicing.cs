namespace Eightfold.Engine.Synthesis;

/// <summary>Voice leading: distributes chords over several voices so that each voice moves as little as possible.</summary>
internal sealed class Voicing(int lowestNote, int voiceCount)
{
    private const int RangeSemitones = 19;

    private readonly int[] _previousNotes = [.. Enumerable.Range(0, voiceCount).Select(voice => lowestNote + 3 + voice * 4)];
    private readonly int[] _candidateNotes = new int[voiceCount];
    private readonly int[] _bestNotes = new int[voiceCount];
    private int _minCost;

    public ReadOnlySpan<int> Arrange(Chord chord)
    {
        _minCost = int.MaxValue;
        Search(chord, 0, 0);
        _bestNotes.CopyTo(_previousNotes, 0);
        return _previousNotes;
    }

    private void Search(Chord chord, int voice, int cost)
    {
        if (cost >= _minCost) return;
        if (voice == _candidateNotes.Length)
        {
            cost += CountMissingTones(chord) * 12;
            if (cost >= _minCost) return;
            _minCost = cost;
            _candidateNotes.CopyTo(_bestNotes, 0);
            return;
        }
        var from = voice == 0 ? lowestNote : _candidateNotes[voice - 1] + 2;
        for (var note = from; note <= lowestNote + RangeSemitones; note++)
        {
            if (!chord.Contains(note)) continue;
            _candidateNotes[voice] = note;
            var movement = Math.Abs(note - _previousNotes[voice]);
            // A slight preference for the middle of the range prevents a gradual drift.
            var drift = Math.Abs(note - (lowestNote + 3 + voice * 4));
            Search(chord, voice + 1, cost + movement * 3 + drift + (IsHarsh(note, voice) ? 30 : 0));
        }
    }

    /// <summary>Whether a note forms a minor ninth with a lower voice, which is harshly dissonant.</summary>
    private bool IsHarsh(int note, int voice)
    {
        for (var i = 0; i < voice; i++)
            if (note - _candidateNotes[i] == 13) return true;
        return false;
    }

    private int CountMissingTones(Chord chord)
    {
        var missing = 0;
        foreach (var tone in chord.Tones)
        {
            // A missing fifth doesn't count.
            var isPlayed = tone == 7;
            foreach (var note in _candidateNotes) isPlayed |= (note - chord.Root - tone) % 12 == 0;
            if (!isPlayed) missing++;
        }
        return missing;
    }
}
