namespace Eightfold.Engine;

/// <summary>Videos that are watched for a reward.</summary>
public interface IAds
{
    /// <summary>One can be shown at once.</summary>
    bool IsReady { get; }

    /// <summary>Fetches the next one; <paramref name="done"/> learns whether that went well.</summary>
    void Load(Action<bool> done);

    /// <param name="done">Learns how it ended, once.</param>
    /// <param name="paid">Learns how many dollars an advertiser gives for its having been seen.</param>
    void Show(string placement, Action<AdResult> done, Action<double> paid);
}

public enum AdResult { Watched, Skipped, Failed }
