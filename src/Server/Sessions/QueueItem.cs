namespace Eightfold.Server;

/// <summary>
/// A connection, request or disconnection of a session, or scheduled work. All items pass through one queue, and are
/// processed one at a time.
/// </summary>
/// <param name="Message">Only for requests.</param>
/// <param name="Number">Number that the client has given the request; 0 if there is none.</param>
/// <param name="Work">Scheduled work, for which there is no session.</param>
internal readonly record struct QueueItem(Session Session, QueueItemKind Kind, Message Message = default, long Number = 0, Action? Work = null);

internal enum QueueItemKind : byte { Connected, Requested, Disconnected, Scheduled }
