namespace Vantrel.Server;

/// <summary>
/// Something in the world that is stored: a row of its kind's table, with its public fields as JSON. Entities name each
/// other by their ids.
/// </summary>
abstract class Entity
{
    public int id;
}
