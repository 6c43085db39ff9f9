namespace Orvane.App;

/// <summary>One scenario of the catalogue: what the store offers, what is installed, and how far its download has come.</summary>
sealed partial class StoreProduct
{
    static readonly TimeSpan storeProductNewDuration = TimeSpan.FromDays(31);

    public StoreProductType type { get; set; }
    public StoreProductCategory category { get; set; }

    /// <summary>Known by this from one catalogue to the next.</summary>
    public string id { get; set; } = "";

    /// <summary>Also that of its folder and of its archive.</summary>
    public string name { get; set; } = "";

    public string storeVersionNumber { get; set; } = "";
    public string localVersionNumber { get; set; } = "";

    /// <summary>In megabytes.</summary>
    public int requiredRam { get; set; }

    public string mainThumbnail { get; set; } = "";
    public List<string> extraThumbnails { get; set; } = [];
    public Dictionary<SystemLanguage, string>? localizedNames { get; set; }
    public Dictionary<SystemLanguage, string>? localizedDescriptions { get; set; }

    public bool available { get; set; }

    /// <summary>Others are only shown to testers.</summary>
    public bool publicScenario { get; set; } = true;
    public bool onSale { get; set; }

    /// <summary>The shelf holds it no more. What is installed stays.</summary>
    public bool removedFromSale { get; set; }
    public bool installed { get; set; }

    /// <summary>The smallest number when it is not known.</summary>
    public int startYear { get; set; } = int.MinValue;

    /// <summary>In bytes; -1 when it is not known.</summary>
    public int dlSize { get; set; } = -1;

    /// <summary>Megabytes on the disk.</summary>
    public float requiredSpace { get; set; } = -1;
    public List<string> subProducts { get; set; } = [];
    public HistoricalDate? dateAddedToCatalogue { get; set; }

    public StoreProductDLState dlState { get; set; }

    /// <summary>The download fills the first half, the installation the second.</summary>
    public float progress { get; set; }
    public bool isInstalling { get; set; }

    /// <summary>Its last download has failed. Forgotten once the player tries again or comes back.</summary>
    public bool hasFailed { get; set; }

    public string localizedName => localizedNames == null ? "" : localizedNames.inLanguage() ?? name;

    public string localizedDescription =>
        localizedDescriptions == null ? "" : localizedDescriptions.inLanguage() ?? "No Description Available";

    public string sizeString => $"{L.number(dlSize > 0 ? dlSize / 1e6 : 15, "F1")} {L.str("General_Megabyte")}";

    public bool updateAvailable =>
        installed && !removedFromSale && localVersionNumber != "" && number(storeVersionNumber) > number(localVersionNumber);

    static float number(string version) => ParserUtil.toFloat(version, float.MinValue);

    public bool isNew => dateAddedToCatalogue is { } added && Rules.Clock.now - added.date < storeProductNewDuration;

    /// <summary>What is happening to it, or could.</summary>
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
