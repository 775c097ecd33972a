namespace Eightfold.Engine;

/// <summary>Tells the developers what went wrong on somebody's device.</summary>
public interface ICrashReports
{
    void SetUser(string id);

    void Report(Exception error);
}
