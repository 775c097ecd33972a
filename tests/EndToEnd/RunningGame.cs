using System.Collections.Concurrent;
using System.Diagnostics;
using System.Globalization;

namespace Eightfold.EndToEnd;

/// <summary>
/// The real program in a real window, started for a new player. Tests find elements by name, click them with the mouse,
/// and save screenshots to artifacts/screens. Each query waits inside the game until it can be answered.
/// </summary>
public sealed class RunningGame : IDisposable
{
    /// <summary>Frames within which the window has processed all input events.</summary>
    private const int FramesToNotice = 5;

    /// <summary>Interval after a click in which another one in the same position is ignored.</summary>
    private const int FramesOfDoubleClick = 20;

    private const int FramesOfKey = 2;

    /// <summary>
    /// Delay before a key press. Keys pressed right after a screen has opened are ignored, as they were meant for the
    /// previous one.
    /// </summary>
    private const int FramesToSee = 45;

    /// <summary>Two minutes of game time.</summary>
    private const int FramesOfPatience = 2 * 60 * 60;

    /// <summary>Timeout for a program that hangs. A working program detects queries that can't be answered, and exits.</summary>
    private static readonly TimeSpan MostPatience = TimeSpan.FromMinutes(15);

    private readonly string _user = Directory.CreateTempSubdirectory("eightfold-test-").FullName;
    private readonly VirtualScreen _screen;
    private readonly string[] _options;
    private readonly BlockingCollection<string> _answers = [];
    private readonly List<string> _said = [];
    private Process _program;

    /// <param name="scene">First scene; null for the title screen.</param>
    /// <param name="folder">Folder of the program; null for the folder of the tests.</param>
    public RunningGame(string? scene = null, int width = 1920, int height = 1080, string? folder = null)
    {
        _screen = new VirtualScreen(width, height);
        _options = [Path.Combine(folder ?? AppContext.BaseDirectory, "Eightfold.dll"), "--probe", "--size", $"{width}x{height}", "--user", _user];
        if (scene is not null) _options = [.. _options, "--scene", scene];
        _program = Start();
    }

    public static string Repository { get; } = FindRepository();

    /// <summary>Warnings and errors since the last <see cref="Load"/>, except for a missing sound card.</summary>
    public IReadOnlyList<string> Complaints
    {
        get
        {
            lock (_said) return [.. _said.Where(line => line.StartsWith("Warning: ") || line.StartsWith("Error: "))];
        }
    }

    /// <summary>Memory use in MB.</summary>
    public double Memory
    {
        get
        {
            _program.Refresh();
            return _program.WorkingSet64 / (1024.0 * 1024);
        }
    }

    public void Load(string scene)
    {
        lock (_said) _said.Clear();
        Ask($"load {scene}");
    }

    /// <summary>Clicks an element as soon as it stands still and isn't covered.</summary>
    public void Tap(string path)
    {
        var place = Ask($"find {path}").Split(' ');
        _screen.MoveMouse(Number(place[0]), Number(place[1]));
        // As short as on a touchpad: the window gets both events at once.
        _screen.HoldMouse(true);
        _screen.HoldMouse(false);
        // The next query mustn't find elements of the screen that the click closes.
        LetPass(FramesOfDoubleClick);
    }

    /// <summary>Waits until an element can be clicked.</summary>
    public void WaitFor(string path) => Ask($"find {path}");

    /// <summary>Clicks away popups, such as a level-up, until another element can be clicked.</summary>
    public void ReadOnTo(string path, string news)
    {
        while (Ask($"which {news} {path}") == news) Tap(news);
    }

    /// <param name="key">As X calls it: "Escape", "Return", "a".</param>
    public void Press(string key)
    {
        LetPass(FramesToSee);
        Hold(key, FramesOfKey);
        LetPass(FramesToNotice);
    }

    /// <summary>Holds a key for a number of frames.</summary>
    public void Hold(string key, int frames)
    {
        _screen.Hold(key, true);
        LetPass(frames);
        _screen.Hold(key, false);
    }

    /// <summary>Presses a key, and releases it while another program has grabbed the keyboard.</summary>
    public void LetGoElsewhere(string key)
    {
        _screen.Hold(key, true);
        LetPass(FramesOfKey);
        _screen.TakeKeyboard(true);
        _screen.Hold(key, false);
        _screen.TakeKeyboard(false);
    }

    /// <summary>Fights the first enemies of a battle with the keyboard, then lets auto-play win.</summary>
    /// <param name="inTheMiddle">Called before auto-play starts, with enemies near the hero.</param>
    public void Fight(Action? inTheMiddle = null)
    {
        for (var round = 0; round < 4; round++)
        {
            Hold("d", 14);
            Hold("j", 30);
            Hold("a", 3);
            Hold("j", 20);
        }
        inTheMiddle?.Invoke();
        Tap("autoSkill");
        Tap("autoAttack");
        ReadOnTo("result/buttons/nextButton", news: "levelUp");
    }

    public string Read(string path) => Ask($"read {path}");

    /// <summary>Waits until the text of an element contains these words.</summary>
    public void WaitForText(string path, string words)
    {
        for (var frames = 0; Read(path) is var shown && !shown.Contains(words); frames += FramesToNotice)
        {
            if (frames > FramesOfPatience) throw new TimeoutException($"{path} shows \"{shown}\", not \"{words}\"");
            LetPass(FramesToNotice);
        }
    }

    /// <summary>Saves a screenshot as soon as no animation runs. The mouse doesn't point at any control.</summary>
    public void TakePicture(string name)
    {
        // A mouse button may have been released here just before.
        LetPass(FramesToNotice);
        // The window would ignore a move to 0, 0, as if it came from itself.
        _screen.MoveMouse(1, 1);
        LetPass(FramesToNotice);
        var file = Path.Combine(Repository, "artifacts", "screens", $"{name}.png");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        Ask($"picture {file}");
    }

    /// <summary>Waits for a number of frames, and returns the bytes allocated in them.</summary>
    public int LetPass(int frames) => Number(Ask($"frames {frames}"));

    /// <summary>Minimises the window. The game keeps running.</summary>
    public void Minimise()
    {
        _screen.Minimise();
        LetPass(FramesToNotice);
    }

    /// <summary>Ends the program like a system shutdown, and starts it again for the same player.</summary>
    public void StartAgain()
    {
        Process.Start("kill", $"{_program.Id}").WaitForExit();
        if (Close() is not 0 and var code) throw new InvalidOperationException($"the program ended with {code}");
        while (_answers.TryTake(out _)) { }
        _program.Dispose();
        _program = Start();
    }

    /// <summary>Ends the display, and returns the program's exit code.</summary>
    public int EndSession()
    {
        _screen.TakeAway();
        return Close();
    }

    /// <summary>Ends the program as closing its window does, and returns its exit code.</summary>
    public int Close()
    {
        _program.StandardInput.Close();
        if (!_program.WaitForExit(MostPatience)) _program.Kill(entireProcessTree: true);
        _program.WaitForExit();
        return _program.ExitCode;
    }

    public void Dispose()
    {
        Close();
        _program.Dispose();
        _screen.Dispose();
        Directory.Delete(_user, recursive: true);
    }

    private Process Start()
    {
        var program = Process.Start(new ProcessStartInfo("dotnet", _options)
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            // The program has to work with an unreachable HTTP proxy.
            Environment = { ["DISPLAY"] = _screen.Name, ["http_proxy"] = "http://127.0.0.1:9" },
        })!;
        program.ErrorDataReceived += (_, line) => Hear(line.Data);
        program.OutputDataReceived += (_, line) => _answers.Add(line.Data ?? "");
        program.BeginErrorReadLine();
        program.BeginOutputReadLine();
        return program;
    }

    private string Ask(string question)
    {
        _program.StandardInput.WriteLine(question);
        // Skips late responses to previous queries.
        while (_answers.TryTake(out var answer, MostPatience) && answer != "")
            if (answer.StartsWith(question)) return answer[question.Length..].Trim();
        lock (_said) throw new TimeoutException($"\"{question}\" got no answer. The program said:\n{string.Join('\n', _said)}");
    }

    private void Hear(string? line)
    {
        if (line is null || line.StartsWith("ALSA lib") || line.Contains("AUDIO: ") || line.Contains("no sound card")) return;
        lock (_said) _said.Add(line);
    }

    private static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    private static string FindRepository()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
            if (File.Exists(Path.Combine(folder.FullName, "Eightfold.slnx")))
                return folder.FullName;
        throw new DirectoryNotFoundException("the tests run outside of the repository");
    }
}
