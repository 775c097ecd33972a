namespace Eightfold;

/// <summary>Keeps the connection alive, and makes a new one while there is none.</summary>
public sealed class ReconnectController : SceneComponent
{
    public void StopReconnect() => throw new NotImplementedException();

    /// <summary>Begins to reconnect again after the player was asked.</summary>
    public void TryReconnect() => throw new NotImplementedException();
}
