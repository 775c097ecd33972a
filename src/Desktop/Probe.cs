using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using Eightfold.Engine;

namespace Eightfold.Desktop;

/// <summary>
/// Lets end-to-end tests look into the running game: a question a line on the standard input; the same line on the output
/// with the answer behind it. It only looks: what is pressed comes through the window, as from a player.
/// </summary>
internal sealed class Probe
{
    /// <summary>A picture waits no longer than this for things to come to rest.</summary>
    private const int MostFramesOfUnrest = 120;

    /// <summary>Four minutes of the game: what hasn't come by then never does. A slow machine takes longer for them.</summary>
    private const int MostFramesOfSilence = 4 * 60 * 60;

    /// <summary>So many frames pass between pictures that nobody asked for.</summary>
    private const int FramesUnseen = 6;

    private readonly Window _window;
    private readonly ConcurrentQueue<string> _questions = new();
    private string _question = "";
    private IEnumerator<string?>? _asked;
    private int _silence;

    public Probe(Window window)
    {
        _window = window;
        World.FramesAPicture = FramesUnseen;
        new Thread(Listen) { IsBackground = true }.Start();
    }

    /// <summary>Goes on with what was asked last. To be called after each frame, for some answers take a few.</summary>
    public void Answer()
    {
        if (_questions.TryDequeue(out var question)) (_asked, _silence) = (Understand(_question = question), 0);
        if (_asked is null) return;
        if (++_silence > MostFramesOfSilence) throw new TimeoutException($"there is no answer to \"{_question}\"");
        if (!_asked.MoveNext() || _asked.Current is not { } answer) return;
        _asked = null;
        Console.WriteLine($"{_question} {answer}");
    }

    /// <summary>Nobody is left to play for when the input ends.</summary>
    private void Listen()
    {
        while (Console.ReadLine() is { } question) _questions.Enqueue(question);
        World.Mailbox.Post(World.Quit);
    }

    private IEnumerator<string?> Understand(string question) => question.Split(' ', 2) switch
    {
        ["load", var scene] => Load(scene),
        ["find", var path] => Find(path),
        ["which", var paths] => FindWhich(paths.Split(' ')),
        ["read", var path] => Read(path),
        ["picture", var file] => TakePicture(file),
        ["frames", var count] => LetPass(int.Parse(count, CultureInfo.InvariantCulture)),
        _ => throw new ArgumentException($"no question: {question}"),
    };

    private static IEnumerator<string?> Load(string scene)
    {
        for (var load = World.Scenes.Load(scene); !load.IsDone;) yield return null;
        yield return "";
    }

    /// <summary>Where on the screen an element can be pressed, once it has come to rest there.</summary>
    private IEnumerator<string?> Find(string path)
    {
        var place = PlaceOf(path);
        for (Vector2? before = null; place is null || place != before; place = PlaceOf(path))
        {
            before = place;
            yield return null;
        }
        var onScreen = place.Value + _window.Position;
        yield return string.Create(CultureInfo.InvariantCulture, $"{onScreen.X:0} {onScreen.Y:0}");
    }

    /// <summary>The first of them that can be pressed.</summary>
    private IEnumerator<string?> FindWhich(string[] paths)
    {
        string? found;
        while ((found = Array.Find(paths, path => PlaceOf(path) is not null)) is null) yield return null;
        yield return found;
    }

    /// <summary>The text that an element shows, itself or on its first label.</summary>
    private static IEnumerator<string?> Read(string path)
    {
        Text? label;
        while ((label = Search(path)?.GetInChildren<Text>()) == null) yield return null;
        yield return label.Content.ReplaceLineEndings(" ");
    }

    private static IEnumerator<string?> TakePicture(string file)
    {
        for (var waited = 0; waited < MostFramesOfUnrest && !(World.Assets.Atlas.IsComplete && World.Tweens.AreAtRest); waited++) yield return null;
        World.FramesAPicture = 1;
        yield return null;
        World.Painter.SavePicture(file);
        World.FramesAPicture = FramesUnseen;
        yield return "";
    }

    /// <summary>Answers the bytes that these frames left for the garbage collector.</summary>
    private static IEnumerator<string?> LetPass(int frames)
    {
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < frames; i++) yield return null;
        yield return (GC.GetAllocatedBytesForCurrentThread() - before).ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>Its middle in the window, if a press there reaches it.</summary>
    private static Vector2? PlaceOf(string path)
    {
        if (Search(path) is not { } found || found.GetInParents<Canvas>() is not { } canvas) return null;
        var element = (UiTransform)found.Transform;
        var place = canvas.Camera.ToScreen(element.Area.Under(element.ToPlane).Center);
        var isHit = false;
        for (var at = World.Pointers.At(place)?.Transform; at != null; at = at.Parent)
        {
            // What is switched off, or leaving the screen, takes presses but does nothing with them.
            if (at.Object.Get<Group>() is { Enabled: true, Interactable: false } || !isHit && at.Object.Get<Control>() is { Interactable: false }) return null;
            isHit |= at == element;
        }
        return isHit ? place : null;
    }

    /// <summary>The first active object of that name, wherever it stands; "a/b" is a child b of an object a.</summary>
    [return: AliveOrNull]
    private static SceneObject? Search(string path)
    {
        var names = path.Split('/', 2);
        foreach (var scene in (ReadOnlySpan<Scene>)[World.Scenes.Current, World.Scenes.Outliving])
            foreach (var root in scene.Roots)
                if (Search(root, names) is { } found)
                    return found;
        return null;
    }

    [return: AliveOrNull]
    private static SceneObject? Search(SceneObject from, string[] names)
    {
        if (!from.IsActive) return null;
        if (from.Name == names[0])
        {
            if (names.Length == 1) return from;
            if (from.Child(names[1]) is { IsActive: true } child) return child;
        }
        for (var i = 0; i < from.Transform.ChildCount; i++)
            if (Search(from.Transform.Child(i).Object, names) is { } found)
                return found;
        return null;
    }
}
