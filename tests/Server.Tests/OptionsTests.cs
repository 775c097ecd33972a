/*
 * Passes each text to Options.Parse after --server and compares the resulting address, where null
 * stands for refused input.
 */
using Eightfold.Desktop;

namespace Eightfold.Server.Tests;

public class OptionsTests
{
    /// <summary>Users type the address, or paste it from a message.</summary>
    [Theory]
    [InlineData("192.168.1.5:4000", "192.168.1.5:4000")]
    [InlineData("192.168.1.5", "192.168.1.5:17800")]
    [InlineData(" Friend:17800 ", "friend:17800")]
    [InlineData("http://friend:17800/", "friend:17800")]
    [InlineData("http://friend", "friend:17800")]
    [InlineData("friend:80", "friend:80")]
    [InlineData("[::1]", "[::1]:17800")]
    [InlineData("friend:178000", null)]
    [InlineData("a friend", null)]
    [InlineData("", null)]
    public void ServerAddressIsNormalized(string input, string? expected) =>
        Assert.Equal(expected, Options.Parse(["--server", input], out _)?.ServerAddress);
}
