/*
 * Turns the text of a score into a sorted list of timed notes. Read walks the song section by
 * section and hands each symbol, with its chord, start time and gain, to the PartReader of its
 * part. That reader keeps notes back until a later symbol shows how long they last, then appends
 * them to the shared list _notes. The lists aren't cleared, so an instance serves a single Read.
 */
using System.Globalization;

namespace Eightfold.Engine.Synthesis;

/// <summary>Converts a written <see cref="Score"/> to notes with their times.</summary>
internal sealed class ScoreReader(Score score, string file)
{
    private const float DefaultVelocity = 0.7f;

    private readonly List<PartReader> _partReaders = [];
    private readonly List<Note> _notes = [];
    /// <summary>
    /// 4 beats at tempo 100 last 4 * 60 / 100 = 2.4 seconds.
    /// </summary>
    private readonly float _barSeconds = score.Beats * 60 / score.Tempo;
    private Scale _scale = null!;

    /// <summary>Splits a text into bars, and each bar into its symbols.</summary>
    private static string[][] SplitBars(ScoreText line) =>
        [.. line.Text.Split('|').Select(bar => bar.Split(' ', StringSplitOptions.RemoveEmptyEntries)).Where(bar => bar.Length > 0)];

    public NoteSequence Read(AssetStore assets)
    {
        _scale = Scale.Parse(score.Key.Text) ?? throw CreateError(score.Key, $"\"{score.Key.Text}\" is no key");
        if (score.Tempo <= 0 || score.Beats <= 0) throw CreateError(score.Song, "time stands still");
        // Notes refer to their part by this index, so the order must match the array of parts
        // built from score.Parts below.
        foreach (var (name, part) in score.Parts) _partReaders.Add(new PartReader(this, name, part, _partReaders.Count));
        var bar = 0;
        foreach (var name in score.Song.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (!score.Sections.TryGetValue(name, out var section)) throw CreateError(score.Song, $"there is no section \"{name}\"");
            bar += ReadSection(section, bar);
        }
        // Notes are stored only when a later symbol ends them, so the last ones of each part would
        // be lost without this.
        foreach (var partReader in _partReaders) partReader.EndHeldNotes();
        if (bar == 0) throw CreateError(score.Song, "there is nothing to play");

        var length = (int)(bar * _barSeconds * Mixer.SampleRate) / LayerVoice.BlockFrames * LayerVoice.BlockFrames;
        // The random timing deviation can move a note before the start or past the end. Sorting is
        // needed because notes are added part by part.
        var notes = _notes.Select(note => note with { StartFrame = Math.Clamp(note.StartFrame, 0, length - 1) }).OrderBy(note => note.StartFrame).ToArray();
        return new NoteSequence([.. score.Parts.Values.Select(part => ReadPart(part, assets))], notes, length, score.Room, Decibels.ToGain(score.Volume));
    }

    /// <summary>
    /// Returns the number of bars, which the chords alone determine. Held notes stay with their
    /// part's reader, so a "_" at the start of a later section extends them.
    /// </summary>
    private int ReadSection(ScoreSection section, int bar)
    {
        var chords = SplitBars(section.Chords).Select(names => names.Select(name =>
            Chord.Parse(name) ?? throw CreateError(section.Chords, $"\"{name}\" is no chord")).ToArray()).ToArray();
        // The loop below goes through the known parts and would silently skip a misspelled name.
        foreach (var name in section.Notes.Keys.Concat(section.Levels.Keys))
            if (!score.Parts.ContainsKey(name))
                throw CreateError(section.Chords, $"there is no part \"{name}\"");

        foreach (var partReader in _partReaders)
        {
            if (!section.Notes.TryGetValue(partReader.Name, out var line)) continue;
            // The pattern brings its own line number, so errors point to the pattern.
            if (score.Patterns.TryGetValue(line.Text, out var pattern)) line = pattern;
            var levels = section.Levels.TryGetValue(partReader.Name, out var levelText) ? ParseLevels(levelText) : [0];
            var bars = SplitBars(line);
            if (bars.Length == 0) continue;
            for (var i = 0; i < chords.Length; i++)
            {
                var symbols = bars[i % bars.Length];
                // A bar with fewer symbols than chords repeats them for each chord.
                if (symbols.Length < chords[i].Length) symbols = [.. chords[i].SelectMany(_ => symbols)];
                for (var symbolIndex = 0; symbolIndex < symbols.Length; symbolIndex++)
                {
                    // With 8 symbols and 2 chords, symbols 0 to 3 get the first chord and 4 to 7
                    // the second.
                    var chord = chords[i][symbolIndex * chords[i].Length / symbols.Length];
                    var position = i + (float)symbolIndex / symbols.Length;
                    // Taken once, at the symbol's start. With levels "-12 0" over 4 bars, position
                    // 1.5 gives 1.5 / 4 = 0.375, thus -12 + 12 * 0.375 = -7.5 dB.
                    var gain = Decibels.ToGain(Interpolate(levels, position / chords.Length));
                    if (!partReader.ReadSymbol(symbols[symbolIndex], chord, (bar + position) * _barSeconds, _barSeconds / symbols.Length, gain))
                        throw CreateError(line, $"\"{symbols[symbolIndex]}\" is no note");
                }
            }
        }
        return chords.Length;
    }

    private float[] ParseLevels(ScoreText line) =>
    [
        .. line.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(text =>
            float.TryParse(text, CultureInfo.InvariantCulture, out var level) ? level : throw CreateError(line, $"\"{text}\" is no level")),
    ];

    private static float Interpolate(float[] levels, float position)
    {
        var levelIndex = position * (levels.Length - 1);
        var current = levels[(int)levelIndex];
        // The upper index is capped so that a single level interpolates with itself.
        return current + (levels[Math.Min((int)levelIndex + 1, levels.Length - 1)] - current) * (levelIndex - (int)levelIndex);
    }

    private Part ReadPart(ScorePart part, AssetStore assets)
    {
        var instrument = assets.Get<Instrument>(part.Instrument.Text)
            ?? throw CreateError(part.Instrument, $"there is no instrument \"{part.Instrument.Text}\"");
        return new Part(instrument, Decibels.ToGain(part.Volume), part.Pan, part.Reverb, part.Echo, part.Ducking, part.IsLeading, part.MinIntensity);
    }

    private ContentException CreateError(ScoreText line, string problem) => new(file, line.LineNumber, problem);

    /// <summary>Reads the notes of one part, and stores the notes that are still held.</summary>
    private sealed class PartReader
    {
        private readonly ScoreReader _reader;
        private readonly ScorePart _part;
        private readonly int _partIndex;
        private readonly int _lowestNote;
        private readonly Voicing _voicing;
        private readonly List<(int Pitch, float Velocity)> _heldNotes = [];
        private RandomNoise _random;
        private float _noteStart, _noteEnd;

        public PartReader(ScoreReader reader, string name, ScorePart part, int index)
        {
            (_reader, Name, _part, _partIndex) = (reader, name, part, index);
            if (!Pitch.TryParse(part.LowestNote.Text, out _lowestNote)) throw reader.CreateError(part.LowestNote, $"\"{part.LowestNote.Text}\" is no note");
            _voicing = new Voicing(_lowestNote, Math.Clamp(part.ChordSize, 1, 6));
            _random = new RandomNoise((uint)index + 1);
        }

        public string Name { get; }

        /// <summary>Returns false for an invalid symbol.</summary>
        public bool ReadSymbol(string symbol, Chord chord, float startTime, float length, float gain)
        {
            if (symbol == "_")
            {
                // Only the end moves; start and velocity stay. After a rest nothing is held, so
                // the silence continues.
                _noteEnd = startTime + length;
                return true;
            }
            // Must come before the times are overwritten, as the held notes still need the old
            // ones.
            EndHeldNotes();
            (_noteStart, _noteEnd) = (startTime, startTime + length);
            if (symbol == ".") return true;
            foreach (var notation in symbol.Split('+'))
            {
                var name = notation.AsSpan().TrimEnd("!?");
                var velocity = DefaultVelocity;
                // Accents multiply: "!" gives 0.7 * 1.35 = 0.945, "!!" about 1.28, "?" 0.49.
                foreach (var accent in notation.AsSpan(name.Length)) velocity *= accent == '!' ? 1.35f : 0.7f;
                velocity = Math.Clamp(velocity * gain * (1 + _random.Next() * 0.07f), 0, 1.5f);
                if (name is "*")
                    foreach (var note in _voicing.Arrange(chord)) _heldNotes.Add((note, velocity));
                else if (PitchOf(name, chord) is { } pitch) _heldNotes.Add((pitch, velocity));
                else return false;
            }
            return true;
        }

        /// <summary>Ends the held notes, and adds them to the result.</summary>
        public void EndHeldNotes()
        {
            foreach (var (pitch, velocity) in _heldNotes)
            {
                // Each note draws its own deviation, so the notes of a chord can start slightly
                // apart. Their length comes from the written times.
                var start = (int)((_noteStart + _random.Next() * _part.TimingDeviationSeconds) * Mixer.SampleRate);
                _reader._notes.Add(new Note(start, _partIndex, pitch + _part.Transpose, (_noteEnd - _noteStart) * _part.HeldFraction, velocity));
            }
            _heldNotes.Clear();
        }

        /// <summary>
        /// Tries the part's own pitch, then a written note, then a degree from 0 to 30. Null makes
        /// the whole Read fail with an error.
        /// </summary>
        private int? PitchOf(ReadOnlySpan<char> name, Chord chord)
        {
            if (name is "x") return _lowestNote;
            if (Pitch.TryParse(name, out var note)) return note;
            if (!int.TryParse(name, NumberStyles.None, CultureInfo.InvariantCulture, out var degree) || degree > 30) return null;
            if (degree == 0) return LowestNoteOf(chord.Bass);
            // With lowest note C3 and the chord Dm7, degree 3 is D3 plus 3 semitones: F3.
            return LowestNoteOf(chord.Root) + _reader._scale.ToSemitones(chord, degree);
        }

        /// <summary>
        /// Goes up 0 to 11 semitones to the pitch class. The remainder of a negative number is
        /// negative, hence the second step: for class 0 above note 55, -55 % 12 = -7, plus 12 is 5,
        /// so 60.
        /// </summary>
        private int LowestNoteOf(int pitchClass) => _lowestNote + ((pitchClass - _lowestNote) % 12 + 12) % 12;
    }
}
