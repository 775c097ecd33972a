using System.Globalization;
using System.Text;

namespace Eightfold.Server;

/// <summary>
/// What somebody asks over HTTP, as much of it as this server needs. The system's own listener lets strangers send as
/// many, as long and as slow ones as they like.
/// </summary>
/// <param name="Address">As the client knows it.</param>
internal sealed record WebRequest(Uri Address, byte[] Body)
{
    private const int LongestHead = 8 << 10;
    private const int LongestBody = 64 << 10;

    /// <summary>Null when it is none, or too long.</summary>
    public static async Task<WebRequest?> Read(Visitor visitor)
    {
        var head = new byte[LongestHead];
        var (length, end) = (0, -1);
        while (end < 0)
        {
            if (length == LongestHead || await visitor.Socket.ReceiveAsync(head.AsMemory(length)) is not (> 0 and var read)) return null;
            length += read;
            end = head.AsSpan(0, length).IndexOf("\r\n\r\n"u8);
        }
        var lines = Encoding.Latin1.GetString(head, 0, end).Split("\r\n");
        var size = 0;
        if (lines[0].Split(' ') is not [_, ['/', ..] path, _]
            || !Uri.TryCreate($"http://{Field(lines, "Host")}{path}", UriKind.Absolute, out var address)
            || (Field(lines, "Content-Length") is { } sent && !int.TryParse(sent, NumberStyles.None, CultureInfo.InvariantCulture, out size))
            || size > LongestBody) return null;

        var body = new byte[size];
        var there = Math.Min(size, length - end - 4);
        head.AsSpan(end + 4, there).CopyTo(body);
        while (there < size)
        {
            if (await visitor.Socket.ReceiveAsync(body.AsMemory(there)) is not (> 0 and var read)) return null;
            there += read;
        }
        return new WebRequest(address, body);
    }

    private static string? Field(string[] lines, string name) =>
        lines.FirstOrDefault(line => line.StartsWith(name + ":", StringComparison.OrdinalIgnoreCase))?[(name.Length + 1)..].Trim();
}
