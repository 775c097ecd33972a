#!/usr/bin/env dotnet
#:project ../../src/Engine/Engine.csproj
#:property PublishAot=false
// Writes sounds and music as WAV and measures them, to compare them with each other and to mix a piece by numbers.
// Loudness is in LUFS: the interface lies between -34 (hover) and -22 (rewards), music around -20.
// dotnet run -c Release listen.cs FOLDER NAME...
using System.Runtime.CompilerServices;
using Eightfold.Engine;
using Eightfold.Engine.Synthesis;

// Renders each named sound, saves it as a WAV file in the folder given as the first argument, and
// prints its length, peak and loudness as a table row. For music, Mix then performs the score once
// per part, with the other parts muted, and prints a second table of loudness by section. Both
// tables get their loudness from the Loudness function, which filters the samples with Weight
// before it averages their power.
Log.Written += (_, text) => Console.Error.WriteLine(text);
var assets = new AssetStore(Path.Combine(Path.GetDirectoryName(Here())!, ".."));
Console.WriteLine($"{"",-20}{"seconds",8}{"peak dB",8}{"LUFS",8}");
foreach (var name in args.Skip(1))
{
    if (assets.Get<SoundClip>(name) is not { } clip) continue;
    var samples = clip.Render();
    Save(Path.Combine(args[0], name.Replace('/', '_') + ".wav"), samples);
    // Scales 16-bit samples to the range from -1 to 1: -32768 becomes -1 and 16384 becomes 0.5.
    var exact = Array.ConvertAll(samples, sample => sample / 32768f);
    Console.WriteLine($"{name,-20}{clip.Length,8:0.00}{Decibels.Of(exact.Max(MathF.Abs)),8:0.0}{Loudness(exact),8:0.0}");
    if (clip.IsMusic) Mix(name);
}

// How loud each part is in each section.
void Mix(string name)
{
    var file = $"music/{name}.music.json";
    var score = Json.Read<Score>(assets.Text(file)!, file)!;
    var all = new ScoreReader(score, file).Read(assets);
    var sections = score.Song.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
    // A section has as many bars as its chord text has pieces between "|": "C | F | G" counts as
    // 3.
    var bars = sections.Select(section => score.Sections[section].Chords.Text.Split('|').Length).ToArray();
    Console.WriteLine($"\n{"",-10}{string.Concat(sections.Select(section => $"{section,9}"))}");
    var names = score.Parts.Keys.ToArray();
    var rows = new string[names.Length];
    // Parts can be rendered in parallel because each has its own performer and writes only its own
    // row.
    Parallel.For(0, names.Length, part =>
    {
        // The other parts are muted and not removed, because notes refer to their part by index.
        // Notes of muted parts are dropped too, except those of leading parts, which still reach
        // the performer.
        var parts = all.Parts.Select((other, i) => i == part ? other : other with { Gain = 0 }).ToArray();
        var notes = all.Notes.Where(note => note.Part == part || parts[note.Part].Leads).ToArray();
        var performer = new Performer(all with { Parts = parts, Notes = notes }, loops: true);
        rows[part] = $"{names[part],-10}";
        foreach (var length in bars)
        {
            // The section's share of the piece by bars, cut to whole blocks, times 2 for stereo.
            // For 4 of 16 bars, a length of 100000 gives 25000 before the cut. The performer is
            // kept from section to section, so the sections have to be rendered in order.
            var heard = new float[all.Length * length / bars.Sum() / LayerVoice.Block * LayerVoice.Block * 2];
            performer.Render(heard);
            var loudness = Loudness(heard);
            rows[part] += loudness < -60 ? $"{".",9}" : $"{loudness,9:0.0}";
        }
    });
    Console.WriteLine(string.Join('\n', rows));
}

// The mean of a sound as the ear weighs it, without its pauses.
static float Loudness(ReadOnlySpan<float> stereo)
{
    const int block = Mixer.Rate / 10 * 2;
    var weighed = new double[stereo.Length];
    for (var side = 0; side < 2; side++)
    {
        // K-weighting as in ITU-R BS.1770, with its coefficients for 48 kHz. Each side gets new
        // filters, since they remember earlier samples and the sides are interleaved.
        var head = new Weight(1.53512485958697, -2.69169618940638, 1.19839281085285, -1.69065929318241, 0.73248077421585);
        var low = new Weight(1, -2, 1, -1.99004745483398, 0.99007225036621);
        for (var i = side; i < stereo.Length; i += 2) weighed[i] = Math.Pow(low.Run(head.Run(stereo[i])), 2);
    }
    // The sum covers both sides but is divided by the samples of one, so the powers of left and
    // right add up. Blocks below about -70 LUFS count as pauses.
    var blocks = weighed.Chunk(block).Select(part => part.Sum() / (block / 2)).Where(power => power > 1e-7).ToArray();
    if (blocks.Length == 0) return Decibels.Silence;
    // A tenth of the mean power is 10 dB below it. The loudest block lies above that, so the last
    // average never runs over nothing.
    var floor = blocks.Average() / 10;
    return (float)(-0.691 + 10 * Math.Log10(blocks.Where(power => power > floor).Average()));
}

static void Save(string path, short[] samples)
{
    using var file = new BinaryWriter(File.Create(path));
    var size = samples.Length * sizeof(short);
    file.Write("RIFF"u8);
    file.Write(36 + size);
    file.Write("WAVEfmt "u8);
    // Two fields of 16 bits share an integer, the lower one first: 2 << 16 | 1 is format 1 (PCM)
    // with 2 channels, and 16 << 16 | 4 is 4 bytes a frame with 16 bits a sample.
    foreach (var field in (int[])[16, 2 << 16 | 1, Mixer.Rate, Mixer.Rate * 4, 16 << 16 | 4]) file.Write(field);
    file.Write("data"u8);
    file.Write(size);
    file.Write(System.Runtime.InteropServices.MemoryMarshal.AsBytes(samples.AsSpan()));
}

// The compiler fills in the path of this source file, so the assets are found from any working
// directory.
static string Here([CallerFilePath] string path = "") => path;

/// <summary>
/// A second-order filter that keeps its last two inputs and outputs. Run changes the struct itself,
/// so call it on a variable, not on a copy.
/// </summary>
internal struct Weight(double b0, double b1, double b2, double a1, double a2)
{
    private double _x1, _x2, _y1, _y2;

    public double Run(double x)
    {
        var y = b0 * x + b1 * _x1 + b2 * _x2 - a1 * _y1 - a2 * _y2;
        (_x2, _x1, _y2, _y1) = (_x1, x, _y1, y);
        return y;
    }
}
