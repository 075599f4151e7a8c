namespace Vantrel.Server;

/// <summary>One request while it is being answered.</summary>
public sealed class Call(Fields query, Fields form)
{
    public Fields Query => query;
    public Fields Form => form;

    /// <summary>
    /// Whoever has asked, and whose summary goes with the answer. An operation that signs somebody in sets it.
    /// </summary>
    public Manager? Manager;
}
