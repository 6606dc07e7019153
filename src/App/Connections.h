#pragma once

// Fills in what the lower layers ask of those above them.
void ConnectLayers();
void DisconnectLayers();
void ConnectLabels();    // alone it serves scenes without a main frame
