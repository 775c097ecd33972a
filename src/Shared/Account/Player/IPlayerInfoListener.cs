namespace Eightfold;

/// <summary>Listener for changes of <see cref="PlayerBasicInfo"/>.</summary>
public interface IPlayerInfoListener
{
    void OnInfoChanged(PlayerBasicInfo info);
}
