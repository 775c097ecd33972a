using System.Net;

namespace Eightfold.Server;

/// <param name="DataFolder">Where the accounts and the shared secrets lie.</param>
/// <param name="Content">The game's content: the server counts by the same tables as its clients.</param>
public sealed record ServerOptions(string DataFolder, string Content)
{
    /// <summary>Where players look for a server of which they only know the address.</summary>
    public const int UsualPort = 17800;

    /// <summary>Only this machine can connect, unless another address is given.</summary>
    public IPAddress Address { get; init; } = IPAddress.Loopback;

    /// <summary>0 takes a free one.</summary>
    public int Port { get; init; }

    /// <summary>Where clients ask for the rest; 0 takes a free one.</summary>
    public int ConfigurationPort { get; init; }

    /// <summary>The host to which this server sends everybody who logs in.</summary>
    public string? MovedTo { get; init; }

    /// <summary>It lets players change their accounts as they like.</summary>
    public bool IsForDevelopers { get; init; }

    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>What runs when, if not as the content says.</summary>
    public EventCalendar? Calendar { get; init; }

    /// <summary>What is left to chance comes from here.</summary>
    public Random Random { get; init; } = Random.Shared;

    /// <summary>It stands for all addresses of this machine, and is no place to go to.</summary>
    public static bool IsEverywhere(IPAddress address) => address.Equals(IPAddress.Any) || address.Equals(IPAddress.IPv6Any);
}
