namespace Eightfold.Engine;

/// <summary>Videos that are watched for a reward.</summary>
public interface IAds
{
    /// <summary>One can be shown at once.</summary>
    bool IsReady { get; }

    /// <summary>Fetches the next one; <paramref name="done"/> learns whether that went well.</summary>
    void Load(Action<bool> done);

    /// <summary><paramref name="done"/> learns how it ended, once.</summary>
    void Show(string placement, Action<AdResult> done);
}

public enum AdResult { Watched, Skipped, Failed }
