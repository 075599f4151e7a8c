namespace Vantrel.Server;

/// <summary>
/// The data that one feature stores of a manager. The class is declared beside its feature, and so is the field that holds it: <c>manager.Tour</c> is
/// below <see cref="WorldTour"/>.
/// </summary>
interface IManagerData
{
    /// <summary>Returns what a new server takes over of this data when the manager's club moves there. All of it has to be checked.</summary>
    IManagerData Import(ImportContext context);
}
