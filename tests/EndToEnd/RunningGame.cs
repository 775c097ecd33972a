using System.Collections.Concurrent;
using System.Diagnostics;
using System.Globalization;

namespace Eightfold.EndToEnd;

/// <summary>
/// The real program of a new player, in a real window. Tests find things in it by their names, press them with the mouse,
/// and save pictures to artifacts/screens. Every question waits inside the game until it can be answered.
/// </summary>
public sealed class RunningGame : IDisposable
{
    /// <summary>After so many, the window has surely asked the system what happened.</summary>
    private const int FramesToNotice = 5;

    /// <summary>Whoever presses again sooner, in the same place, presses nothing new.</summary>
    private const int FramesOfDoubleClick = 20;

    private const int FramesOfKey = 2;

    /// <summary>Whoever presses a key sooner means what was there before something came in.</summary>
    private const int FramesToSee = 45;

    /// <summary>Two minutes of the game.</summary>
    private const int FramesOfPatience = 2 * 60 * 60;

    /// <summary>Only for a program that hangs: one that runs knows itself when an answer doesn't come any more, and ends.</summary>
    private static readonly TimeSpan MostPatience = TimeSpan.FromMinutes(15);

    private readonly string _user = Directory.CreateTempSubdirectory("eightfold-test-").FullName;
    private readonly VirtualScreen _screen;
    private readonly string[] _options;
    private readonly BlockingCollection<string> _answers = [];
    private readonly List<string> _said = [];
    private Process _program;

    /// <param name="scene">Where it begins; null for where it does for players.</param>
    /// <param name="folder">Where the program lies; null for beside the tests.</param>
    public RunningGame(string? scene = null, int width = 1920, int height = 1080, string? folder = null)
    {
        _screen = new VirtualScreen(width, height);
        _options = [Path.Combine(folder ?? AppContext.BaseDirectory, "Eightfold.dll"), "--probe", "--size", $"{width}x{height}", "--user", _user];
        if (scene is not null) _options = [.. _options, "--scene", scene];
        _program = Start();
    }

    public static string Repository { get; } = FindRepository();

    /// <summary>
    /// Warnings and errors of the program since the last <see cref="Load"/>; that this machine has no sound card is none.
    /// </summary>
    public IReadOnlyList<string> Complaints
    {
        get
        {
            lock (_said) return [.. _said.Where(line => line.StartsWith("Warning: ") || line.StartsWith("Error: "))];
        }
    }

    /// <summary>The memory that it takes, in MB.</summary>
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

    /// <summary>Clicks an element once it stands still and nothing covers it.</summary>
    public void Tap(string path)
    {
        var place = Ask($"find {path}").Split(' ');
        _screen.MoveMouse(Number(place[0]), Number(place[1]));
        // As short as on a touchpad: the window hears of both at once.
        _screen.HoldMouse(true);
        _screen.HoldMouse(false);
        // What it leads away from is no answer to the next question.
        LetPass(FramesOfDoubleClick);
    }

    /// <summary>Waits until there is such an element to be pressed.</summary>
    public void WaitFor(string path) => Ask($"find {path}");

    /// <summary>Reads away what is told on the way, a higher level for example, until there is such an element to be pressed.</summary>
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

    /// <summary>Keeps a key down for so many frames.</summary>
    public void Hold(string key, int frames)
    {
        _screen.Hold(key, true);
        LetPass(frames);
        _screen.Hold(key, false);
    }

    /// <summary>Lets go of it while another program has the keyboard.</summary>
    public void LetGoElsewhere(string key)
    {
        _screen.Hold(key, true);
        LetPass(FramesOfKey);
        _screen.TakeKeyboard(true);
        _screen.Hold(key, false);
        _screen.TakeKeyboard(false);
    }

    /// <summary>In a battle: walks up to the first enemies and strikes to both sides, then lets the hero win by himself.</summary>
    /// <param name="inTheMiddle">Called once, with the enemies around.</param>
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

    /// <summary>The text that an element shows.</summary>
    public string Read(string path) => Ask($"read {path}");

    /// <summary>Waits until these words are part of what an element shows.</summary>
    public void WaitForText(string path, string words)
    {
        for (var frames = 0; Read(path) is var shown && !shown.Contains(words); frames += FramesToNotice)
        {
            if (frames > FramesOfPatience) throw new TimeoutException($"{path} shows \"{shown}\", not \"{words}\"");
            LetPass(FramesToNotice);
        }
    }

    /// <summary>Saves what the window shows once all is at rest, without the mouse on anything.</summary>
    public void TakePicture(string name)
    {
        // It may just have been lifted there.
        LetPass(FramesToNotice);
        // The window takes a move to 0, 0 for its own.
        _screen.MoveMouse(1, 1);
        LetPass(FramesToNotice);
        var file = Path.Combine(Repository, "artifacts", "screens", $"{name}.png");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        Ask($"picture {file}");
    }

    /// <summary>Answers the bytes that these frames left for the garbage collector.</summary>
    public int LetPass(int frames) => Number(Ask($"frames {frames}"));

    /// <summary>Nobody sees its window any more; it goes on all the same.</summary>
    public void Minimise()
    {
        _screen.Minimise();
        LetPass(FramesToNotice);
    }

    /// <summary>The system shuts down, and the same player comes back another time.</summary>
    public void StartAgain()
    {
        Process.Start("kill", $"{_program.Id}").WaitForExit();
        if (Close() is not 0 and var code) throw new InvalidOperationException($"the program ended with {code}");
        while (_answers.TryTake(out _)) { }
        _program.Dispose();
        _program = Start();
    }

    /// <summary>Takes its screen away, and answers the program's exit code.</summary>
    public int EndSession()
    {
        _screen.TakeAway();
        return Close();
    }

    /// <summary>Ends the program as closing its window does, and answers its exit code.</summary>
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
            // A proxy that isn't there is in nobody's way.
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
        // One that came too late for its own question isn't for this one.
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
