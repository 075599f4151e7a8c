namespace Vantrel.Core;

/// <summary>The signed-in manager's summary, which rides on every answer.</summary>
public sealed class CurrentUserData : _DataModel
{
    public int user_id = -1;
    public string user_name = "";
}
