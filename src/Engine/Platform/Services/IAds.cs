namespace Eightfold.Engine;

/// <summary>Videos that are watched for a reward.</summary>
public interface IAds
{
    bool IsReady { get; }

    /// <summary><paramref name="done"/> learns how it ended, once.</summary>
    void Show(string placement, Action<AdResult> done);
}

public enum AdResult { Watched, Skipped, Failed }
