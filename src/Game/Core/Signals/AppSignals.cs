namespace Eightfold;

/// <summary>Signals about the program as a whole.</summary>
public static class AppSignals
{
    /// <summary>The language has changed. Labels with a text key update themselves; texts that are composed in code have to be set again.</summary>
    public static readonly Signal LanguageChanged = new();

    /// <summary>New content has been downloaded, which may affect any asset.</summary>
    public static readonly Signal ContentDownloaded = new();

    /// <summary>A scene couldn't be loaded because a file is damaged. The player returns to the previous one.</summary>
    public static readonly Signal SceneLoadFailed = new();

    /// <summary>The back key was pressed while no screen was open that it could close.</summary>
    public static readonly Signal BackKeyPressed = new();
}
