using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using Eightfold.Engine;

namespace Eightfold.Desktop;

/// <summary>
/// Answers queries of end-to-end tests about the running game. Each line of the standard input is a query. The answer
/// on the standard output repeats the query, followed by the result. Input isn't simulated here: it comes through the
/// window, as from a player.
/// </summary>
internal sealed class TestProbe
{
    /// <summary>Maximum frames that a screenshot waits for loading and animations to finish.</summary>
    private const int MaxSettleFrames = 120;

    /// <summary>Timeout of a query: four minutes of game time, which take longer on a slow machine.</summary>
    private const int QueryTimeoutFrames = 4 * 60 * 60;

    /// <summary>Number of logic frames per drawn frame, except for screenshots.</summary>
    private const int FramesPerDraw = 6;

    private readonly Window _window;
    private readonly ConcurrentQueue<string> _queries = new();
    private string _query = "";
    private IEnumerator<string?>? _runningQuery;
    private int _waitedFrames;

    public TestProbe(Window window)
    {
        _window = window;
        World.FramesPerDraw = FramesPerDraw;
        new Thread(ReadQueries) { IsBackground = true }.Start();
    }

    /// <summary>Continues the latest query. Called after each frame, because some queries take several frames.</summary>
    public void Update()
    {
        if (_queries.TryDequeue(out var query)) (_runningQuery, _waitedFrames) = (Execute(_query = query), 0);
        if (_runningQuery is null) return;
        if (++_waitedFrames > QueryTimeoutFrames) throw new TimeoutException($"there is no answer to \"{_query}\"");
        if (!_runningQuery.MoveNext() || _runningQuery.Current is not { } answer) return;
        _runningQuery = null;
        Console.WriteLine($"{_query} {answer}");
    }

    /// <summary>Reads queries. The end of the input means that the test has ended, and the game quits.</summary>
    private void ReadQueries()
    {
        while (Console.ReadLine() is { } query) _queries.Enqueue(query);
        World.MainThread.Post(World.Quit);
    }

    private IEnumerator<string?> Execute(string query) => query.Split(' ', 2) switch
    {
        ["load", var scene] => Load(scene),
        ["find", var path] => Find(path),
        ["which", var paths] => FindFirstPressable(paths.Split(' ')),
        ["read", var path] => Read(path),
        ["picture", var file] => TakeScreenshot(file),
        ["frames", var count] => MeasureAllocations(int.Parse(count, CultureInfo.InvariantCulture)),
        _ => throw new ArgumentException($"no question: {query}"),
    };

    private static IEnumerator<string?> Load(string scene)
    {
        for (var load = World.Scenes.Load(scene); !load.IsDone;) yield return null;
        yield return "";
    }

    /// <summary>Returns the screen position at which an element can be pressed, once it has stopped moving.</summary>
    private IEnumerator<string?> Find(string path)
    {
        var position = FindPressPosition(path);
        for (Vector2? previousPosition = null; position is null || position != previousPosition; position = FindPressPosition(path))
        {
            previousPosition = position;
            yield return null;
        }
        var onScreen = position.Value + _window.Position;
        yield return string.Create(CultureInfo.InvariantCulture, $"{onScreen.X:0} {onScreen.Y:0}");
    }

    /// <summary>Returns the first of several elements that can be pressed.</summary>
    private IEnumerator<string?> FindFirstPressable(string[] paths)
    {
        string? found;
        while ((found = Array.Find(paths, path => FindPressPosition(path) is not null)) is null) yield return null;
        yield return found;
    }

    /// <summary>Returns the text of an element, or of its first label.</summary>
    private static IEnumerator<string?> Read(string path)
    {
        Text? label;
        while ((label = FindObject(path)?.GetInChildren<Text>()) == null) yield return null;
        yield return label.Content.ReplaceLineEndings(" ");
    }

    private static IEnumerator<string?> TakeScreenshot(string file)
    {
        for (var waitedFrames = 0; waitedFrames < MaxSettleFrames && !(World.Assets.Atlas.IsComplete && World.Tweens.IsIdle); waitedFrames++) yield return null;
        World.FramesPerDraw = 1;
        yield return null;
        World.Painter.SaveScreenshot(file);
        World.FramesPerDraw = FramesPerDraw;
        yield return "";
    }

    /// <summary>Returns the number of bytes allocated on this thread during some frames.</summary>
    private static IEnumerator<string?> MeasureAllocations(int frames)
    {
        var previousBytes = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < frames; i++) yield return null;
        yield return (GC.GetAllocatedBytesForCurrentThread() - previousBytes).ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>Returns the centre of an element in the window, or null if a press there doesn't reach it.</summary>
    private static Vector2? FindPressPosition(string path)
    {
        if (FindObject(path) is not { } found || found.GetInParents<Canvas>() is not { } canvas) return null;
        var element = (UiTransform)found.Transform;
        var position = canvas.Camera.ToScreen(element.Area.Transformed(element.ToWorld2D).Center);
        var isHit = false;
        for (var transform = World.Pointers.GraphicAt(position)?.Transform; transform != null; transform = transform.Parent)
        {
            // Disabled controls and closing screens receive presses, but ignore them.
            if (transform.Object.Get<UiGroup>() is { Enabled: true, Interactable: false } || !isHit
                && transform.Object.Get<Control>() is { Interactable: false })
                return null;
            isHit |= transform == element;
        }
        return isHit ? position : null;
    }

    /// <summary>Finds the first active object with a name, at any depth; "a/b" is a child b of an object a.</summary>
    [return: AliveOrNull]
    private static SceneObject? FindObject(string path)
    {
        var names = path.Split('/', 2);
        foreach (var scene in (ReadOnlySpan<Scene>)[World.Scenes.Current, World.Scenes.Persistent])
            foreach (var root in scene.Roots)
                if (FindObject(root, names) is { } found)
                    return found;
        return null;
    }

    [return: AliveOrNull]
    private static SceneObject? FindObject(SceneObject from, string[] names)
    {
        if (!from.IsActive) return null;
        if (from.Name == names[0])
        {
            if (names.Length == 1) return from;
            if (from.Child(names[1]) is { IsActive: true } child) return child;
        }
        for (var i = 0; i < from.Transform.ChildCount; i++)
            if (FindObject(from.Transform.Child(i).Object, names) is { } found)
                return found;
        return null;
    }
}
