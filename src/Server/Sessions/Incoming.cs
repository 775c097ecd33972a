namespace Eightfold.Server;

/// <summary>What happens to a session, on its way to the one place where all of them are dealt with.</summary>
/// <param name="Message">Only when something was asked.</param>
/// <param name="Number">By which the client knows the request; 0 where it gave none.</param>
/// <param name="Work">What the server has put off until now; no session is about it.</param>
internal readonly record struct Incoming(Session Session, Moment Moment, Message Message = default, long Number = 0, Action? Work = null);

internal enum Moment : byte { Connected, Asked, Gone, Due }
