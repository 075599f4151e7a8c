namespace Vantrel.Server;

/// <summary>
/// The data that one feature stores about a manager. The class is declared in the feature's file, together with the
/// field of <see cref="Manager"/> that holds it. For example, <c>manager.Tour</c> is declared in the file of
/// <see cref="WorldTour"/>.
/// </summary>
interface IManagerData
{
    /// <summary>
    /// Called on the new server when the manager's club moves there. Returns the data that the new server stores.
    /// Implementations must check it, as it may be forged.
    /// </summary>
    IManagerData Import(ImportContext context);
}
