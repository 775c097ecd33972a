namespace Eightfold;

/// <summary>Hub screen that can be opened by a request, for example from the result of a battle.</summary>
public interface IHubDestination
{
    /// <summary>Called after the screen was opened for a request.</summary>
    /// <param name="data">Parameter of the request, for example a hero's id.</param>
    void OnOpened(HubRequest request, object? data);
}
