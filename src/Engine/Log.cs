namespace Eightfold.Engine;

/// <summary>Logging for developers.</summary>
public static class Log
{
    /// <summary>Raised for every message. Without a listener, messages go to the console.</summary>
    public static event Action<LogLevel, string>? MessageLogged;

    /// <summary>Raised for errors, in addition to <see cref="MessageLogged"/>, on the thread where they occur.</summary>
    public static event Action<string>? ErrorLogged;

    public static void Info(string text) => Write(LogLevel.Info, text);

    public static void Warning(string text) => Write(LogLevel.Warning, text);

    public static void Error(string text)
    {
        Write(LogLevel.Error, text);
        ErrorLogged?.Invoke(text);
    }

    /// <summary>Runs an action. An exception is logged and doesn't stop the caller.</summary>
    public static void Guard(Action work, string activity)
    {
        try
        {
            work();
        }
        catch (Exception error)
        {
            Error($"{activity}: {error}");
        }
    }

    private static void Write(LogLevel level, string text)
    {
        if (MessageLogged is { } listeners) listeners(level, text);
        else Console.Error.WriteLine($"{level}: {text}");
    }
}

public enum LogLevel { Info, Warning, Error }
