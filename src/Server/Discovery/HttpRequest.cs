using System.Globalization;
using System.Text;

namespace Eightfold.Server;

/// <summary>
/// An HTTP request, parsed only as far as this server needs it. The system's own HTTP listener isn't used because it
/// doesn't limit the number, size and duration of requests.
/// </summary>
/// <param name="Address">URL as the client has requested it.</param>
internal sealed record HttpRequest(Uri Address, byte[] Body)
{
    private const int MaxHeadSize = 8 << 10;
    private const int MaxBodySize = 64 << 10;

    /// <summary>Returns null if the request is invalid or too long.</summary>
    public static async Task<HttpRequest?> Read(ClientConnection connection)
    {
        var head = new byte[MaxHeadSize];
        var (length, end) = (0, -1);
        while (end < 0)
        {
            if (length == MaxHeadSize || await connection.Socket.ReceiveAsync(head.AsMemory(length)) is not (> 0 and var read)) return null;
            length += read;
            end = head.AsSpan(0, length).IndexOf("\r\n\r\n"u8);
        }
        var lines = Encoding.Latin1.GetString(head, 0, end).Split("\r\n");
        var size = 0;
        if (lines[0].Split(' ') is not [_, ['/', ..] path, _]
            || !Uri.TryCreate($"http://{FindHeader(lines, "Host")}{path}", UriKind.Absolute, out var address)
            || (FindHeader(lines, "Content-Length") is { } contentLength
                && !int.TryParse(contentLength, NumberStyles.None, CultureInfo.InvariantCulture, out size))
            || size > MaxBodySize) return null;

        var body = new byte[size];
        var received = Math.Min(size, length - end - 4);
        head.AsSpan(end + 4, received).CopyTo(body);
        while (received < size)
        {
            if (await connection.Socket.ReceiveAsync(body.AsMemory(received)) is not (> 0 and var read)) return null;
            received += read;
        }
        return new HttpRequest(address, body);
    }

    private static string? FindHeader(string[] lines, string name) =>
        lines.FirstOrDefault(line => line.StartsWith(name + ":", StringComparison.OrdinalIgnoreCase))?[(name.Length + 1)..].Trim();
}
