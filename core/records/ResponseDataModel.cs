namespace Vantrel.Core;

/// <summary>Root of the records that are nested in an answer.</summary>
public abstract class _DataModel
{
    /// <summary>The label under which the record stands in a drop-down list.</summary>
    public virtual string toString() => "";
}

/// <summary>Root of every answer of the game server.</summary>
public class _ResponseDataModel
{
    public string? status;
    public string? message;
    public List<string> errors = [];
    public CurrentUserData current_user_data = new();
    public bool show_interstitial_ad;
    public int forced_match_id = -1;

    /// <summary>What to tell the manager when the request has failed.</summary>
    public string getErrorMessage() => message ??= string.Concat(errors.Select(error => error + " "));
}
