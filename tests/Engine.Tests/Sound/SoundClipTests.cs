/*
 * Checks how sound and music files become notes and samples. The game's own sounds are rendered
 * and held to limits, while small files written by the tests show how scores are read, how parts
 * follow the intensity and how mistakes are logged. For these, SoundFolder provides a temporary
 * content folder with its own asset store and one sine instrument, so that the results don't
 * depend on the game's content. Its world collects the logged problems.
 */
using Eightfold.Engine.Synthesis;

namespace Eightfold.Engine.Tests;

public sealed class SoundClipTests
{
    /// <summary>
    /// Cuts each path down to the name used for loading: "sounds/ui/click.sound.json" becomes
    /// "ui/click". New sounds are tested without being listed here.
    /// </summary>
    public static TheoryData<string> Sounds =>
        [.. new AssetStore(TestWorld.ContentFolder).FindFiles("sounds", ".sound.json").Select(file => file["sounds/".Length..^".sound.json".Length])];

    [Theory]
    [MemberData(nameof(Sounds))]
    public void SoundsAreReproducibleAndDoNotClip(string name)
    {
        using var world = new TestWorld();
        var clip = World.Assets.Get<SoundClip>(name)!;
        var samples = clip.Render();
        Assert.Equal(samples, clip.Render());
        Assert.Empty(world.LoggedProblems);

        // The peak must be well above silence and leave room below 32767. Widening to int first
        // keeps Math.Abs from overflowing at the lowest value of a narrower type.
        Assert.InRange(samples.Max(sample => Math.Abs((int)sample)), 1000, 30000);
        // An average far from 0 would be a constant offset, and a loud first or last sample would
        // click.
        Assert.InRange(samples.Average(sample => sample), -10, 10);
        Assert.InRange(Math.Abs((int)samples[0]) + Math.Abs((int)samples[^1]), 0, 300);
        // The samples hold two channels, so half of them count towards the length.
        Assert.Equal(clip.Length, samples.Length / 2f / Mixer.SampleRate, 0.001f);
    }

    /// <summary>Frequency modulation can shift a phase to just below 0, which is rounded to a whole cycle.</summary>
    [Fact]
    public void WaveCanBeReadUpToTheEndOfItsCycle()
    {
        const float phase = -1e-8f;
        // Floor gives -1, and -1e-8 + 1 is exactly 1 as a float, so Read gets 1 although a
        // fraction should stay below it. It has to return the same as for 0.
        var samples = WaveTable.Of(Wave.Saw).GetTable(0.001f);
        Assert.Equal(WaveTable.Read(samples, 0), WaveTable.Read(samples, phase - MathF.Floor(phase)));
    }

    [Fact]
    public void SymbolsDivideTheirBarEvenly()
    {
        using var folder = new SoundFolder();
        // At tempo 60, a beat is one second and each bar lasts four. Both bars have four symbols,
        // so each symbol gets a second; the two chords of the second bar get two seconds each.
        // Without looseness, notes start exactly on time.
        folder.WriteFile("music/small.music.json", """
            {
              "tempo": 60, "key": "D minor",
              "parts": { "lead": { "instrument": "tone", "from": "C3", "looseness": 0 } },
              "sections": { "only": { "chords": "Dm | Gm A", "play": { "lead": "D5 _ 3 . | 0 1+5 8 *" } } },
              "song": "only only"
            }
            """);
        var score = Json.Read<Score>(folder.Assets.ReadText("music/small.music.json")!)!;
        var notes = new ScoreReader(score, "small").Read(folder.Assets).Notes;

        var first = notes.Take(notes.Length / 2).Select(note => $"{note.StartFrame / (float)Mixer.SampleRate:0}:{note.Pitch}");
        // D5; the third of D minor; the bass of G minor; its root and fifth; the octave of A major; the whole chord of A major.
        Assert.Equal("0:74 2:53 4:55 5:55 5:62 6:69".Split(' '), first.Take(6));
        // Taken modulo 12, the notes of the chord are compared regardless of their octave: 1 is C
        // sharp, 4 is E and 9 is A.
        Assert.Equal([1, 4, 9], notes.Take(notes.Length / 2).Skip(6).Select(note => (int)note.Pitch % 12).Distinct().Order());
        // The underscore extends D5 by its own second, and the dot after the third is a rest.
        Assert.Equal(2, notes[0].HeldSeconds, 0.01f);
        // The song plays its section twice, so the second half of the notes begins after two bars,
        // or 8 seconds.
        Assert.Equal(8 * Mixer.SampleRate, notes[notes.Length / 2].StartFrame);
    }

    /// <summary>A part that joins at a higher intensity is silent below it.</summary>
    [Fact]
    public void PartsJoinWithRisingIntensity()
    {
        using var folder = new SoundFolder();
        folder.WriteFile("music/small.music.json", """
            {
              "tempo": 60, "key": "D minor",
              "parts": { "late": { "instrument": "tone", "from": "C3", "joins": 0.5, "reverb": 0 } },
              "sections": { "only": { "chords": "Dm", "play": { "late": "D4 D4 D4 D4" } } },
              "song": "only"
            }
            """);
        var synthesizer = folder.Assets.Get<SoundClip>("small")!.CreateSynthesizer();
        synthesizer.Intensity = 0.4f;
        Assert.Equal(0, PeakOfNextSecond());
        synthesizer.Intensity = 0.5f;
        // The change of intensity may take a moment to be heard, so this second is skipped. The
        // call is needed because rendering moves the synthesizer on.
        PeakOfNextSecond();
        Assert.True(PeakOfNextSecond() > 0.01f);
        synthesizer.Intensity = 0;
        PeakOfNextSecond();
        Assert.True(PeakOfNextSecond() < 1e-5f);

        float PeakOfNextSecond()
        {
            var samples = new float[Mixer.SampleRate * 2];
            synthesizer.Render(samples);
            return samples.Max(MathF.Abs);
        }
    }

    /// <summary>
    /// The number is the line of the mistake, counted by the line breaks in the text. It is 0 for a
    /// missing instrument, which is logged with the file but no line.
    /// </summary>
    [Theory]
    [InlineData("{ \"parts\": [\n { \"instrument\": \"tone\", \"notes\": \"D5 H3\" } ] }", 2)]
    [InlineData("{ \"parts\": [\n\n { \"instrument\": \"none\", \"notes\": \"D5\" } ] }", 3)]
    [InlineData("{ \"parts\": [\n { \"instrument\": \"tone\", \"notes\": \"D5\",\n \"lenght\": 3 } ] }", 3)]
    [InlineData("{ \"volume\": 1,\n\n oops", 3)]
    [InlineData("{ \"parts\": [\n { \"notes\": \"D5\" } ] }", 0)]
    public void InvalidSoundIsLoggedWithItsLine(string text, int line)
    {
        using var folder = new SoundFolder();
        folder.WriteFile("sounds/wrong.sound.json", text);
        Assert.Null(folder.Assets.Get<SoundClip>("wrong"));
        Assert.Contains(folder.LoggedProblems, problem => problem.Contains(line == 0 ? "sounds/wrong.sound.json:" : $"sounds/wrong.sound.json({line})"));
    }

    /// <summary>Temporary content folder with one instrument.</summary>
    private sealed class SoundFolder : IDisposable
    {
        private readonly TestWorld _world = new();
        private readonly string _root = Directory.CreateTempSubdirectory("eightfold-").FullName;

        public SoundFolder()
        {
            Assets = new AssetStore(_root);
            WriteFile("sounds/instruments/tone.instrument.json", """{ "layers": [ { "wave": "sine" } ] }""");
        }

        public AssetStore Assets { get; }

        public List<string> LoggedProblems => _world.LoggedProblems;

        public void WriteFile(string path, string text)
        {
            // WriteAllText doesn't create folders, so those on the path have to exist first.
            Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(_root, path))!);
            File.WriteAllText(Path.Combine(_root, path), text);
        }

        public void Dispose()
        {
            Directory.Delete(_root, recursive: true);
            _world.Dispose();
        }
    }
}
