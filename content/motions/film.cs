#!/usr/bin/env dotnet
#:project ../../src/Engine/Engine.csproj
#:property PublishAot=false
// Renders filmstrips of animations, to check them without starting the game. Each animation is a row.
//   dotnet film.cs OUT.png [WIDTH] UNIT ANIMATION[:STEP|:FRAME,FRAME] ... [UNIT ANIMATION ...]
//   UNIT can have skins: vuru+weapons/fang
using System.Numerics;
using Eightfold.Engine;

const float cellWidth = 2.6f, rowHeight = 3.5f, margin = 1.6f;
// Skips the output file, and the second word only if it is a number, so that WIDTH can be left
// out.
var rows = Row.Read(args.SkipWhile((word, i) => i == 0 || i == 1 && int.TryParse(word, out _)));
var width = args.Length > 1 && int.TryParse(args[1], out var wanted) ? wanted : 1900;
// Columns are measured between figure origins, hence one less than the frames: ten frames give 2 *
// 1.6 + 2.6 * 9 = 26.6 units. At 1900 pixels, a single row is then about 250 pixels high.
var totalWidth = 2 * margin + cellWidth * (rows.Max(row => row.Frames.Length) - 1);
var size = new Vector2(width, MathF.Ceiling(width * rowHeight * rows.Count / totalWidth));

Log.MessageLogged += (_, text) => Console.Error.WriteLine(text);
using var window = new Window("film", (int)size.X, (int)size.Y);
window.Open();
World.Start(new WorldOptions(Row.Content, window.Graphics));
var camera = new SceneObject("camera").Add<Camera>(c => (c.Height, c.Background) = (rowHeight * rows.Count, Color.Hex("#A9BFCC")));
// The first column stands at x = 0, so the centre moves left by the margin to leave that space
// beside it.
camera.Transform.Position = new Vector3(totalWidth / 2 - margin, rowHeight * rows.Count / 2, 0);

// Skeletons must be ready before the countdown starts, as it has a fixed number of frames.
foreach (var data in rows.Select(row => row.Rig).Distinct())
    while (World.Assets.Get<SkeletonData>(data) is { IsReady: false })
    {
        World.RunFrame();
        Thread.Sleep(5);
    }

// Skins are only loaded when the unit is first drawn.
var unitsWithSkins = rows.Where(row => row.Unit != row.Rig).Select(row => row.Figure(camera.Transform.Position)).ToList();
// Waits a fixed 40 frames, at least 0.8 seconds, without checking whether the skins have arrived.
for (var i = 0; unitsWithSkins.Count > 0 && i < 40; i++)
{
    World.RunFrame();
    Thread.Sleep(20);
}
// These figures stand in the middle of the picture and would otherwise be in the screenshot.
foreach (var figure in unitsWithSkins) figure.Object.Destroy();

// Each figure starts at such a time that all reach their frame in the same image.
var lastFrame = rows.Max(row => row.Frames.Max()) + 30;
// Counts down to 0 frames left and draws only that last image. The 30 extra frames leave room for
// the 20 idle ones before the longest animation.
for (var frame = 0; frame <= lastFrame; frame++)
{
    for (var r = 0; r < rows.Count; r++)
        for (var i = 0; i < rows[r].Frames.Length; i++)
            rows[r].Play(i, lastFrame - frame, new Vector2(i * cellWidth, (rows.Count - 1 - r) * rowHeight + 0.25f));
    World.RunFrame(draw: frame == lastFrame);
}
World.Painter.SaveScreenshot(args[0]);

sealed record Row(string Unit, string Animation, int[] Frames)
{
    /// <summary>
    /// Filled by Play when a figure is first due.
    /// </summary>
    private readonly Skeleton[] _figures = new Skeleton[Frames.Length];

    public string Rig => Unit.Split('+')[0];

    public static string Content { get; } = Path.GetFullPath(Path.Combine(AppContext.GetData("EntryPointFileDirectoryPath") as string ?? ".", ".."));

    public static List<Row> Read(IEnumerable<string> words)
    {
        var rows = new List<Row>();
        var unit = "";
        // A word is a unit if a rig of that name exists, otherwise an animation of the last unit
        // named.
        foreach (var word in words)
            if (File.Exists(Path.Combine(Content, "rigs", word.Split('+')[0] + ".svg"))) unit = word;
            else rows.Add(Read(unit, word.Split(':')));
        return rows;
    }

    private static Row Read(string unit, string[] words)
    {
        // Only a comma makes a list of frames. A lone number is a step: 12 gives 0, 12, 24 and so
        // on up to 108; without one, the step is 4.
        if (words is [_, var list] && list.Contains(',')) return new Row(unit, words[0], [.. list.Split(',').Select(int.Parse)]);
        return new Row(unit, words[0], [.. Enumerable.Range(0, 10).Select(i => i * (words.Length > 1 ? int.Parse(words[1]) : 4))]);
    }

    /// <param name="framesLeft">Frames until the screenshot.</param>
    public void Play(int index, int framesLeft, Vector2 place)
    {
        var startFrame = Frames[index];
        // The figure appears 20 frames ahead and idles until its animation starts.
        if (framesLeft > startFrame + 20) return;
        var figure = _figures[index] ??= Figure();
        if (framesLeft == startFrame + 20) figure.Play(0, "idle", loop: true);
        // The frame run right after this call already advances the animation. Starting 1/60 second
        // early makes frame 12 end at 12/60 after 13 updates.
        if (framesLeft == startFrame) figure.Play(0, Animation, loop: true).Time = -1 / 60f;
        figure.Transform.Position = new Vector3(place, 0);
    }

    public Skeleton Figure(Vector3 place = default)
    {
        var figure = new SceneObject(Unit).Add<Skeleton>(s => s.Data = World.Assets.Get<SkeletonData>(Rig));
        figure.Transform.Position = place;
        figure.ApplySkins(Unit.Split('+')[1..]);
        return figure;
    }
}
