/*
 * Plain records for the Facebook connection, for inviting friends and for sharing.
 * FacebookInvitesData is the deepest: it lists friends with their pictures, and cursors for moving
 * through the pages of friends.
 */
namespace Vantrel.Core;

public sealed class FacebookConnectedResponse : _ResponseDataModel
{
    public bool is_facebook_connected;
}

/// <summary>Friends who can be invited.</summary>
public sealed class FacebookInvitesData : _ResponseDataModel
{
    public List<FacebookUserInfo> data = [];
    public List<FacebookUserPaging> paging = [];
}

public sealed class FacebookUserInfo
{
    public string id = "";
    public string name = "";
    /// <summary>
    /// The address of the picture is two steps down, at picture.data.url, and each step starts as
    /// an object, not null.
    /// </summary>
    public UserPictureData picture = new();
}

public sealed class UserPictureData
{
    public UserPictureInfo data = new();
}

public sealed class UserPictureInfo
{
    public int height;
    /// <summary>
    /// In Facebook's API, true means that the user has no picture of his own and gets a
    /// placeholder.
    /// </summary>
    public bool is_silhouette;
    public string url = "";
    public int width;
}

public sealed class FacebookUserPaging
{
    public FacebookPagingCursor cursors = new();
}

public sealed class FacebookPagingCursor
{
    public string before = "", after = "";
}

/// <summary>What became of an invitation.</summary>
public sealed class AppRequestReturnData : _ResponseDataModel
{
    public bool cancelled;
    public int callback_id;
}

/// <summary>What a level-up or a popup offers to share.</summary>
public sealed class FbShareData : _DataModel
{
    public string picture_url = "";
    public string link_url = "";
    public string title = "";
    public string link_name = "";
    public string link_caption = "";
    public string link_description = "";
}
