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
    private const int InputFrames = 5;

    /// <summary>Interval after a click in which another one in the same position is ignored.</summary>
    private const int DoubleClickFrames = 20;

    private const int KeyPressFrames = 2;

    /// <summary>
    /// Delay before a key press. Keys pressed right after a screen has opened are ignored, as they were meant for the
    /// previous one.
    /// </summary>
    private const int KeyDelayFrames = 45;

    /// <summary>Two minutes of game time.</summary>
    private const int TextTimeoutFrames = 2 * 60 * 60;

    /// <summary>Timeout for a program that hangs. A working program detects queries that can't be answered, and exits.</summary>
    private static readonly TimeSpan HangTimeout = TimeSpan.FromMinutes(15);

    private readonly string _userFolder = Directory.CreateTempSubdirectory("eightfold-test-").FullName;
    private readonly VirtualScreen _display;
    private readonly string[] _options;
    private readonly BlockingCollection<string> _responses = [];
    private readonly List<string> _log = [];
    private Process _program;

    /// <param name="scene">First scene; null for the title screen.</param>
    /// <param name="folder">Folder of the program; null for the folder of the tests.</param>
    public RunningGame(string? scene = null, int width = 1920, int height = 1080, string? folder = null)
    {
        _display = new VirtualScreen(width, height);
        _options = [Path.Combine(folder ?? AppContext.BaseDirectory, "Eightfold.dll"), "--probe", "--size", $"{width}x{height}", "--user", _userFolder];
        if (scene is not null) _options = [.. _options, "--scene", scene];
        _program = Start();
    }

    public static string Repository { get; } = FindRepository();

    /// <summary>Warnings and errors since the last <see cref="Load"/>, except for a missing sound card.</summary>
    public IReadOnlyList<string> Complaints
    {
        get
        {
            lock (_log) return [.. _log.Where(line => line.StartsWith("Warning: ") || line.StartsWith("Error: "))];
        }
    }

    /// <summary>Memory use in MB.</summary>
    public double MemoryMegabytes
    {
        get
        {
            _program.Refresh();
            return _program.WorkingSet64 / (1024.0 * 1024);
        }
    }

    public void Load(string scene)
    {
        lock (_log) _log.Clear();
        SendQuery($"load {scene}");
    }

    /// <summary>Clicks an element as soon as it stands still and isn't covered.</summary>
    public void Click(string path)
    {
        var position = SendQuery($"find {path}").Split(' ');
        _display.MoveMouse(ParseNumber(position[0]), ParseNumber(position[1]));
        // As short as on a touchpad: the window gets both events at once.
        _display.SetMouseButton(true);
        _display.SetMouseButton(false);
        // The next query mustn't find elements of the screen that the click closes.
        WaitFrames(DoubleClickFrames);
    }

    /// <summary>Waits until an element can be clicked.</summary>
    public void WaitFor(string path) => SendQuery($"find {path}");

    /// <summary>Clicks away popups, such as a level-up, until another element can be clicked.</summary>
    public void ClickAwayPopups(string path, string popup)
    {
        while (SendQuery($"which {popup} {path}") == popup) Click(popup);
    }

    /// <param name="key">As X calls it: "Escape", "Return", "a".</param>
    public void PressKey(string key)
    {
        WaitFrames(KeyDelayFrames);
        HoldKey(key, KeyPressFrames);
        WaitFrames(InputFrames);
    }

    /// <summary>Holds a key for a number of frames.</summary>
    public void HoldKey(string key, int frames)
    {
        _display.SetKey(key, true);
        WaitFrames(frames);
        _display.SetKey(key, false);
    }

    /// <summary>Presses a key, and releases it while another program has grabbed the keyboard.</summary>
    public void ReleaseKeyDuringGrab(string key)
    {
        _display.SetKey(key, true);
        WaitFrames(KeyPressFrames);
        _display.GrabKeyboard(true);
        _display.SetKey(key, false);
        _display.GrabKeyboard(false);
    }

    /// <summary>Fights the first enemies of a battle with the keyboard, then lets auto-play win.</summary>
    /// <param name="onFirstEnemies">Called before auto-play starts, with enemies near the hero.</param>
    public void Fight(Action? onFirstEnemies = null)
    {
        for (var round = 0; round < 4; round++)
        {
            HoldKey("d", 14);
            HoldKey("j", 30);
            HoldKey("a", 3);
            HoldKey("j", 20);
        }
        onFirstEnemies?.Invoke();
        Click("autoSkill");
        Click("autoAttack");
        ClickAwayPopups("result/buttons/nextButton", popup: "levelUp");
    }

    public string ReadText(string path) => SendQuery($"read {path}");

    /// <summary>Waits until the text of an element contains these words.</summary>
    public void WaitForText(string path, string expectedText)
    {
        for (var frames = 0; ReadText(path) is var text && !text.Contains(expectedText); frames += InputFrames)
        {
            if (frames > TextTimeoutFrames) throw new TimeoutException($"{path} shows \"{text}\", not \"{expectedText}\"");
            WaitFrames(InputFrames);
        }
    }

    /// <summary>Saves a screenshot as soon as no animation runs. The mouse doesn't point at any control.</summary>
    public void TakeScreenshot(string name)
    {
        // A mouse button may have been released here just before.
        WaitFrames(InputFrames);
        // The window would ignore a move to 0, 0, as if it came from itself.
        _display.MoveMouse(1, 1);
        WaitFrames(InputFrames);
        var file = Path.Combine(Repository, "artifacts", "screens", $"{name}.png");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        SendQuery($"picture {file}");
    }

    /// <summary>Waits for a number of frames, and returns the bytes allocated in them.</summary>
    public int WaitFrames(int frames) => ParseNumber(SendQuery($"frames {frames}"));

    /// <summary>Minimises the window. The game keeps running.</summary>
    public void Minimise()
    {
        _display.Minimise();
        WaitFrames(InputFrames);
    }

    /// <summary>Ends the program like a system shutdown, and starts it again for the same player.</summary>
    public void Restart()
    {
        Process.Start("kill", $"{_program.Id}").WaitForExit();
        if (Close() is not 0 and var code) throw new InvalidOperationException($"the program ended with {code}");
        while (_responses.TryTake(out _)) { }
        _program.Dispose();
        _program = Start();
    }

    /// <summary>Ends the display, and returns the program's exit code.</summary>
    public int EndSession()
    {
        _display.Shutdown();
        return Close();
    }

    /// <summary>Ends the program as closing its window does, and returns its exit code.</summary>
    public int Close()
    {
        _program.StandardInput.Close();
        if (!_program.WaitForExit(HangTimeout)) _program.Kill(entireProcessTree: true);
        _program.WaitForExit();
        return _program.ExitCode;
    }

    public void Dispose()
    {
        Close();
        _program.Dispose();
        _display.Dispose();
        Directory.Delete(_userFolder, recursive: true);
    }

    private Process Start()
    {
        var program = Process.Start(new ProcessStartInfo("dotnet", _options)
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            // The program has to work with an unreachable HTTP proxy.
            Environment = { ["DISPLAY"] = _display.Name, ["http_proxy"] = "http://127.0.0.1:9" },
        })!;
        program.ErrorDataReceived += (_, line) => OnErrorOutput(line.Data);
        program.OutputDataReceived += (_, line) => _responses.Add(line.Data ?? "");
        program.BeginErrorReadLine();
        program.BeginOutputReadLine();
        return program;
    }

    private string SendQuery(string query)
    {
        _program.StandardInput.WriteLine(query);
        // Skips late responses to previous queries.
        while (_responses.TryTake(out var response, HangTimeout) && response != "")
            if (response.StartsWith(query)) return response[query.Length..].Trim();
        lock (_log) throw new TimeoutException($"\"{query}\" got no answer. The program said:\n{string.Join('\n', _log)}");
    }

    private void OnErrorOutput(string? line)
    {
        if (line is null || line.StartsWith("ALSA lib") || line.Contains("AUDIO: ") || line.Contains("no audio device")) return;
        lock (_log) _log.Add(line);
    }

    private static int ParseNumber(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    private static string FindRepository()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
            if (File.Exists(Path.Combine(folder.FullName, "Eightfold.slnx")))
                return folder.FullName;
        throw new DirectoryNotFoundException("the tests run outside of the repository");
    }
}
