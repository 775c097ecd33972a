namespace Eightfold.Engine;

/// <summary>Rewarded video ads.</summary>
public interface IAds
{
    /// <summary>Whether an ad is loaded and can be shown immediately.</summary>
    bool IsReady { get; }

    /// <summary>Loads the next ad, then calls <paramref name="done"/>: true if an ad was loaded.</summary>
    void LoadAd(Action<bool> done);

    /// <param name="done">Called once, with the result.</param>
    /// <param name="onRevenue">Called with the revenue of this impression in dollars.</param>
    void ShowAd(string placement, Action<AdResult> done, Action<double> onRevenue);
}

public enum AdResult { Watched, Skipped, Failed }
