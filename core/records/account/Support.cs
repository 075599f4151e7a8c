namespace Vantrel.Core;

/// <summary>What a manager has asked the support.</summary>
public sealed class SupportData : _ResponseDataModel
{
    public List<ActiveQueryData> user_query_records_data = [];
}

public sealed class ActiveQueryData
{
    public const int Active = 1, Resolved = 2;

    public int id;
    public string issue = "";
    public string category = "";

    /// <summary>1 active; any other value is not.</summary>
    public int status;

    /// <summary>Where it is answered.</summary>
    public int chat_box_id;
}
