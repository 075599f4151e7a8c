namespace Vantrel.Server;

/// <summary>
/// What one feature keeps of a manager. It stands beside its feature, and so does its field: <c>manager.Tour</c> is below
/// <see cref="WorldTour"/>.
/// </summary>
interface IManagerBook
{
    /// <summary>The same on a server to which the manager's club moves, as far as it is believed.</summary>
    IManagerBook Arrive(Arrival arrival);
}
