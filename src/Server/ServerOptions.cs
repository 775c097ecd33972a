using System.Net;

namespace Eightfold.Server;

/// <param name="DataFolder">Folder of the accounts and the shared secrets.</param>
/// <param name="ContentFolder">Content folder of the game. The server uses the same tables as its clients.</param>
public sealed record ServerOptions(string DataFolder, string ContentFolder)
{
    /// <summary>Default configuration port, for addresses without a port.</summary>
    public const int DefaultConfigurationPort = 17800;

    /// <summary>Address to listen on. By default, only this machine can connect.</summary>
    public IPAddress Address { get; init; } = IPAddress.Loopback;

    /// <summary>Game port; 0 takes a free one.</summary>
    public int GamePort { get; init; }

    /// <summary>Port at which clients ask where to connect; 0 takes a free one.</summary>
    public int ConfigurationPort { get; init; }

    /// <summary>Host to which this server redirects all players at login; null for none.</summary>
    public string? RedirectHost { get; init; }

    /// <summary>Enables cheats, with which players can change their accounts.</summary>
    public bool IsForDevelopers { get; init; }

    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>Schedule of the live events, in place of the one from the content.</summary>
    public EventCalendar? Calendar { get; init; }

    /// <summary>Source of random results, such as drops.</summary>
    public Random Random { get; init; } = Random.Shared;

    /// <summary>Whether the address stands for all addresses of this machine. Clients can't connect to it.</summary>
    public static bool IsWildcard(IPAddress address) => address.Equals(IPAddress.Any) || address.Equals(IPAddress.IPv6Any);
}
