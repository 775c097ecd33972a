using System.Numerics;

namespace Eightfold;

/// <summary>Small things that are called as if they belonged to what they work on.</summary>
public static class Extensions
{
    private const string NoTag = "Undefined";

    /// <summary>Hits by kicks have a value, but no tag of their own.</summary>
    private static readonly string[] TagNames = [.. Enum.GetValues<Tags>().Select(tag => tag == Tags.PlayerKick ? NoTag : tag.ToString())];

    /// <summary>Calls back after seconds of game time; never if the host is off now or switched off before.</summary>
    public static Routine StartDelayMethod(this SceneComponent host, float time, Action? callback) =>
        host.After(Wait.Seconds(time), callback ?? Nothing);

    /// <summary>The same after seconds that pass during a pause too.</summary>
    public static Routine StartDelayMethodRealTime(this SceneComponent host, float time, Action? callback) =>
        host.After(Wait.RealSeconds(time), callback ?? Nothing);

    /// <summary>The same at the end of a frame: 1 is this one, 0 is at once.</summary>
    public static Routine StartDelayMethodByFrame(this SceneComponent host, int frameCount, Action? callback)
    {
        return host.Start(CountFrames());

        IEnumerator<Wait> CountFrames()
        {
            for (var i = 0; i < frameCount; i++) yield return Wait.EndOfFrame;
            callback?.Invoke();
        }
    }

    /// <summary>The tag as colliders carry it.</summary>
    public static string FastToString(this Tags tag) => (uint)tag < TagNames.Length ? TagNames[(int)tag] : NoTag;

    /// <summary>Below 0 when the first is older, 0 when both are the same: "1.10" is newer than "1.9", "1.2" older than "1.2.0".</summary>
    public static int CompareVersion(this string versionA, string versionB) => Version.Parse(versionA).CompareTo(Version.Parse(versionB));

    /// <summary>A whole number as the player reads it: 12,345, or 12.345.</summary>
    public static string InFull<T>(this T number) where T : INumber<T> => number.ToString("N0", Text.Culture);

    /// <summary>A count in few characters, rounded down: 9,999, 15K, 3M.</summary>
    public static string ConvertKMT(this long num) => num switch
    {
        < 10_000 => Write($"{num:N0}"),
        < 1_000_000 => Write($"{num / 1000:N0}K"),
        < 10_000_000_000 => Write($"{num / 1_000_000:N0}M"),
        < 10_000_000_000_000 => Write($"{num / 1_000_000_000:N0}B"),
        _ => Write($"{num / 1_000_000_000_000:N2}T"),
    };

    /// <inheritdoc cref="ConvertKMT(long)"/>
    public static string ConvertKMT(this int num) => ConvertKMT((long)num);

    /// <summary>Puts the first such item behind all others.</summary>
    public static void MoveToLast<T>(this Queue<T> queue, T itemToMove)
    {
        var found = false;
        for (var left = queue.Count; left > 0; left--)
        {
            var item = queue.Dequeue();
            if (found || !EqualityComparer<T>.Default.Equals(item, itemToMove)) queue.Enqueue(item);
            else found = true;
        }
        if (found) queue.Enqueue(itemToMove);
    }

    private static string Write(FormattableString text) => text.ToString(Text.Culture);

    private static void Nothing() { }
}
