using System.Numerics;

namespace Eightfold;

/// <summary>General extension methods.</summary>
public static class Extensions
{
    private const string UndefinedTag = "Undefined";

    /// <summary>Tag names by enum value. Kicks have an enum value but no collider tag.</summary>
    private static readonly string[] TagNames = [.. Enum.GetValues<Tags>().Select(tag => tag == Tags.PlayerKick ? UndefinedTag : tag.ToString())];

    /// <summary>
    /// Invokes the callback after a delay in seconds of game time. If the host is inactive, or is deactivated during
    /// the delay, the callback is never invoked.
    /// </summary>
    public static Routine InvokeAfter(this SceneComponent host, float time, Action? callback) =>
        host.After(Wait.Seconds(time), callback ?? DoNothing);

    /// <summary>Like <see cref="InvokeAfter"/>, but in real seconds, which pass during a pause, too.</summary>
    public static Routine InvokeAfterRealTime(this SceneComponent host, float time, Action? callback) =>
        host.After(Wait.RealSeconds(time), callback ?? DoNothing);

    /// <summary>Like <see cref="InvokeAfter"/>, but with a delay in frames: 1 waits for the end of this frame, 0 doesn't wait.</summary>
    public static Routine InvokeAfterFrames(this SceneComponent host, int frameCount, Action? callback)
    {
        return host.Start(CountFrames());

        IEnumerator<Wait> CountFrames()
        {
            for (var i = 0; i < frameCount; i++) yield return Wait.EndOfFrame;
            callback?.Invoke();
        }
    }

    /// <summary>Returns the tag's name on colliders, without allocating.</summary>
    public static string GetName(this Tags tag) => (uint)tag < TagNames.Length ? TagNames[(int)tag] : UndefinedTag;

    /// <summary>
    /// Compares two versions: below 0 if the first is older, 0 if both are equal. "1.10" is newer than "1.9", "1.2" is
    /// older than "1.2.0".
    /// </summary>
    public static int CompareVersion(this string versionA, string versionB) => Version.Parse(versionA).CompareTo(Version.Parse(versionB));

    /// <summary>Formats a number without decimals, with the thousands separators of the device's locale: 12,345 or 12.345.</summary>
    public static string Format<T>(this T number) where T : INumber<T> => number.ToString("N0", Text.Culture);

    /// <summary>Abbreviates a large number: 9,999, 15K, 3M.</summary>
    public static string Abbreviate(this long num) => num switch
    {
        < 10_000 => FormatLocal($"{num:N0}"),
        < 1_000_000 => FormatLocal($"{num / 1000:N0}K"),
        < 10_000_000_000 => FormatLocal($"{num / 1_000_000:N0}M"),
        < 10_000_000_000_000 => FormatLocal($"{num / 1_000_000_000:N0}B"),
        _ => FormatLocal($"{num / 1_000_000_000_000:N2}T"),
    };

    /// <inheritdoc cref="Abbreviate(long)"/>
    public static string Abbreviate(this int num) => Abbreviate((long)num);

    /// <summary>Moves the first occurrence of an item to the end of the queue.</summary>
    public static void MoveToLast<T>(this Queue<T> queue, T itemToMove)
    {
        var found = false;
        for (var remaining = queue.Count; remaining > 0; remaining--)
        {
            var item = queue.Dequeue();
            if (found || !EqualityComparer<T>.Default.Equals(item, itemToMove)) queue.Enqueue(item);
            else found = true;
        }
        if (found) queue.Enqueue(itemToMove);
    }

    private static string FormatLocal(FormattableString text) => text.ToString(Text.Culture);

    private static void DoNothing() { }
}
