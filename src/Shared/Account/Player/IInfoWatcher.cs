namespace Eightfold;

/// <summary>Is told whenever <see cref="PlayerBasicInfo"/> has changed.</summary>
public interface IInfoWatcher
{
    void SetValue(PlayerBasicInfo info);
}
