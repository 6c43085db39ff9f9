namespace Orvane.App;

/// <summary>A scenario in the store, with its installed version and the progress of its download.</summary>
sealed partial class StoreProduct
{
    static readonly TimeSpan storeProductNewDuration = TimeSpan.FromDays(31);

    public StoreProductType type { get; set; }
    public StoreProductCategory category { get; set; }

    /// <summary>The id by which the product is recognised in a newer version of the store's list.</summary>
    public string id { get; set; } = "";

    /// <summary>The name of the product. It is also the name of the scenario's folder, and part of the name of its archive.</summary>
    public string name { get; set; } = "";

    public string storeVersionNumber { get; set; } = "";
    public string localVersionNumber { get; set; } = "";

    /// <summary>The memory that the scenario needs, in megabytes.</summary>
    public int requiredRam { get; set; }

    public string mainThumbnail { get; set; } = "";
    public List<string> extraThumbnails { get; set; } = [];
    public Dictionary<SystemLanguage, string>? localizedNames { get; set; }
    public Dictionary<SystemLanguage, string>? localizedDescriptions { get; set; }

    public bool available { get; set; }

    /// <summary>Whether all players can see the product in the store. Otherwise only testers see it.</summary>
    public bool publicScenario { get; set; } = true;
    public bool onSale { get; set; }

    /// <summary>Whether the store no longer offers the product. If it is installed, it can still be played.</summary>
    public bool removedFromSale { get; set; }
    public bool installed { get; set; }

    /// <summary>The year in which the scenario begins. `int.MinValue` when it is not known.</summary>
    public int startYear { get; set; } = int.MinValue;

    /// <summary>The size of the download in bytes. -1 when it is not known.</summary>
    public int dlSize { get; set; } = -1;

    /// <summary>The space that the scenario needs on the disk, in megabytes. Negative when it is not known.</summary>
    public float requiredSpace { get; set; } = -1;
    public List<string> subProducts { get; set; } = [];
    public HistoricalDate? dateAddedToCatalogue { get; set; }

    public StoreProductDLState dlState { get; set; }

    /// <summary>The progress of the download and the installation, from 0 to 1. The download takes the first half, and the installation the
    /// second.</summary>
    public float progress { get; set; }
    public bool isInstalling { get; set; }

    /// <summary>Whether the last download of the product has failed. This is forgotten when the player tries again or opens the store
    /// again.</summary>
    public bool hasFailed { get; set; }

    public string localizedName => localizedNames == null ? "" : localizedNames.inLanguage() ?? name;

    public string localizedDescription =>
        localizedDescriptions == null ? "" : localizedDescriptions.inLanguage() ?? "No Description Available";

    public string sizeString => $"{L.number(dlSize > 0 ? dlSize / 1e6 : 15, "F1")} {L.str("General_Megabyte")}";

    public bool updateAvailable =>
        installed && !removedFromSale && localVersionNumber != "" && number(storeVersionNumber) > number(localVersionNumber);

    static float number(string version) => ParserUtil.toFloat(version, float.MinValue);

    public bool isNew => dateAddedToCatalogue is { } added && Rules.Clock.now - added.date < storeProductNewDuration;

    /// <summary>A text about the state of the product, for example that it is being downloaded or that there is an update.</summary>
    public string status =>
        isInstalling ? L.str("StoreProduct_Installing")
        : dlState == StoreProductDLState.Downloading ? L.str("StoreProduct_Downloading")
        : dlState == StoreProductDLState.DownloadQueued ? L.str("StoreProduct_WaitingDownload")
        : hasFailed ? L.str("StoreProduct_DownloadFailed")
        : updateAvailable ? L.str("StoreProduct_Update")
        : removedFromSale ? L.str(installed ? "StoreProduct_InstalledWithdrawn" : "StoreProduct_Withdrawn")
        : installed ? L.str("StoreProduct_Downloaded")
        : $"{L.str("StoreProduct_Download")} ({sizeString})";

    public void setJustAdded() => dateAddedToCatalogue = new();

    public override string ToString() =>
        $"[StoreProduct id={id} name={name} version={storeVersionNumber} thumbnail={mainThumbnail} type={type} category={category}]";
}
