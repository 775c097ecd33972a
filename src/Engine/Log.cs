namespace Eightfold.Engine;

/// <summary>What the program has to say to its developers.</summary>
public static class Log
{
    /// <summary>Told every line; while nobody listens, the console is.</summary>
    public static event Action<LogLevel, string>? Written;

    /// <summary>Told every error besides, on whatever thread it happened.</summary>
    public static event Action<string>? Failed;

    public static void Info(string text) => Write(LogLevel.Info, text);

    public static void Warning(string text) => Write(LogLevel.Warning, text);

    public static void Error(string text)
    {
        Write(LogLevel.Error, text);
        Failed?.Invoke(text);
    }

    /// <summary>Runs something whose failure must not stop the rest.</summary>
    public static void Guard(Action work, string what)
    {
        try
        {
            work();
        }
        catch (Exception error)
        {
            Error($"{what}: {error}");
        }
    }

    private static void Write(LogLevel level, string text)
    {
        if (Written is { } listeners) listeners(level, text);
        else Console.Error.WriteLine($"{level}: {text}");
    }
}

public enum LogLevel { Info, Warning, Error }
