using System.Globalization;

namespace Eightfold.Engine.Synthesis;

/// <summary>Converts a written <see cref="Score"/> to notes with their times.</summary>
internal sealed class ScoreReader(Score score, string file)
{
    private const float DefaultStrength = 0.7f;

    private readonly List<Player> _players = [];
    private readonly List<Note> _notes = [];
    private readonly float _barLength = score.Beats * 60 / score.Tempo;
    private Scale _scale = null!;

    /// <summary>Splits a text into bars, and each bar into its symbols.</summary>
    private static string[][] Bars(ScoreText line) =>
        [.. line.Text.Split('|').Select(bar => bar.Split(' ', StringSplitOptions.RemoveEmptyEntries)).Where(bar => bar.Length > 0)];

    public Performance Read(AssetStore assets)
    {
        _scale = Scale.Parse(score.Key.Text) ?? throw Mistake(score.Key, $"\"{score.Key.Text}\" is no key");
        if (score.Tempo <= 0 || score.Beats <= 0) throw Mistake(score.Song, "time stands still");
        foreach (var (name, part) in score.Parts) _players.Add(new Player(this, name, part, _players.Count));
        var bar = 0;
        foreach (var name in score.Song.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (!score.Sections.TryGetValue(name, out var section)) throw Mistake(score.Song, $"there is no section \"{name}\"");
            bar += ReadSection(section, bar);
        }
        foreach (var player in _players) player.Release();
        if (bar == 0) throw Mistake(score.Song, "there is nothing to play");

        var length = (int)(bar * _barLength * Mixer.SampleRate) / LayerVoice.Block * LayerVoice.Block;
        var notes = _notes.Select(note => note with { Start = Math.Clamp(note.Start, 0, length - 1) }).OrderBy(note => note.Start).ToArray();
        return new Performance([.. score.Parts.Values.Select(part => ReadPart(part, assets))], notes, length, score.Room, Decibels.ToGain(score.Volume));
    }

    private int ReadSection(ScoreSection section, int bar)
    {
        var chords = Bars(section.Chords).Select(names => names.Select(name =>
            Chord.Parse(name) ?? throw Mistake(section.Chords, $"\"{name}\" is no chord")).ToArray()).ToArray();
        foreach (var name in section.Play.Keys.Concat(section.Levels.Keys))
            if (!score.Parts.ContainsKey(name))
                throw Mistake(section.Chords, $"there is no part \"{name}\"");

        foreach (var player in _players)
        {
            if (!section.Play.TryGetValue(player.Name, out var line)) continue;
            if (score.Patterns.TryGetValue(line.Text, out var pattern)) line = pattern;
            var levels = section.Levels.TryGetValue(player.Name, out var written) ? Levels(written) : [0];
            var bars = Bars(line);
            if (bars.Length == 0) continue;
            for (var i = 0; i < chords.Length; i++)
            {
                var symbols = bars[i % bars.Length];
                // A bar with fewer symbols than chords repeats them for each chord.
                if (symbols.Length < chords[i].Length) symbols = [.. chords[i].SelectMany(_ => symbols)];
                for (var at = 0; at < symbols.Length; at++)
                {
                    var chord = chords[i][at * chords[i].Length / symbols.Length];
                    var position = i + (float)at / symbols.Length;
                    var gain = Decibels.ToGain(Interpolate(levels, position / chords.Length));
                    if (!player.Play(symbols[at], chord, (bar + position) * _barLength, _barLength / symbols.Length, gain))
                        throw Mistake(line, $"\"{symbols[at]}\" is no note");
                }
            }
        }
        return chords.Length;
    }

    private float[] Levels(ScoreText line) =>
    [
        .. line.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(text =>
            float.TryParse(text, CultureInfo.InvariantCulture, out var level) ? level : throw Mistake(line, $"\"{text}\" is no level")),
    ];

    private static float Interpolate(float[] levels, float position)
    {
        var levelIndex = position * (levels.Length - 1);
        var current = levels[(int)levelIndex];
        return current + (levels[Math.Min((int)levelIndex + 1, levels.Length - 1)] - current) * (levelIndex - (int)levelIndex);
    }

    private Part ReadPart(ScorePart part, AssetStore assets)
    {
        var instrument = assets.Get<Instrument>(part.Instrument.Text)
            ?? throw Mistake(part.Instrument, $"there is no instrument \"{part.Instrument.Text}\"");
        return new Part(instrument, Decibels.ToGain(part.Volume), part.Pan, part.Reverb, part.Echo, part.Ducks, part.Leads, part.Joins);
    }

    private ContentException Mistake(ScoreText line, string problem) => new(file, line.LineNumber, problem);

    /// <summary>Reads the notes of one part, and stores the notes that are still held.</summary>
    private sealed class Player
    {
        private readonly ScoreReader _reader;
        private readonly ScorePart _part;
        private readonly int _index;
        private readonly int _from;
        private readonly Voicing _voicing;
        private readonly List<(int Pitch, float Strength)> _held = [];
        private Noise _random;
        private float _start, _end;

        public Player(ScoreReader reader, string name, ScorePart part, int index)
        {
            (_reader, Name, _part, _index) = (reader, name, part, index);
            if (!Pitch.TryParse(part.From.Text, out _from)) throw reader.Mistake(part.From, $"\"{part.From.Text}\" is no note");
            _voicing = new Voicing(_from, Math.Clamp(part.Voices, 1, 6));
            _random = new Noise((uint)index + 1);
        }

        public string Name { get; }

        /// <summary>Returns false for an invalid symbol.</summary>
        public bool Play(string symbol, Chord chord, float at, float length, float gain)
        {
            if (symbol == "_")
            {
                _end = at + length;
                return true;
            }
            Release();
            (_start, _end) = (at, at + length);
            if (symbol == ".") return true;
            foreach (var single in symbol.Split('+'))
            {
                var name = single.AsSpan().TrimEnd("!?");
                var strength = DefaultStrength;
                foreach (var accent in single.AsSpan(name.Length)) strength *= accent == '!' ? 1.35f : 0.7f;
                strength = Math.Clamp(strength * gain * (1 + _random.Next() * 0.07f), 0, 1.5f);
                if (name is "*")
                    foreach (var note in _voicing.Arrange(chord)) _held.Add((note, strength));
                else if (PitchOf(name, chord) is { } pitch) _held.Add((pitch, strength));
                else return false;
            }
            return true;
        }

        /// <summary>Ends the held notes, and adds them to the result.</summary>
        public void Release()
        {
            foreach (var (pitch, strength) in _held)
            {
                var start = (int)((_start + _random.Next() * _part.Looseness) * Mixer.SampleRate);
                _reader._notes.Add(new Note(start, _index, pitch + _part.Transpose, (_end - _start) * _part.Held, strength));
            }
            _held.Clear();
        }

        private int? PitchOf(ReadOnlySpan<char> name, Chord chord)
        {
            if (name is "x") return _from;
            if (Pitch.TryParse(name, out var note)) return note;
            if (!int.TryParse(name, NumberStyles.None, CultureInfo.InvariantCulture, out var degree) || degree > 30) return null;
            if (degree == 0) return Above(chord.Bass);
            return Above(chord.Root) + _reader._scale.Degree(chord, degree);
        }

        private int Above(int pitchClass) => _from + ((pitchClass - _from) % 12 + 12) % 12;
    }
}
