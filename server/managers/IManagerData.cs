namespace Vantrel.Server;

/// <summary>
/// The data that one feature stores about a manager. The class is declared in the feature's file, together with the field of <see cref="Manager"/> that holds
/// it. For example, <c>manager.Tour</c> is declared in the file of <see cref="WorldTour"/>.
/// </summary>
interface IManagerData
{
    /// <summary>
    /// Called on the new server when the manager's club moves there. Returns what is stored there. The data may be forged, so it has to be checked.
    /// </summary>
    IManagerData Import(ImportContext context);
}
